#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Button;
class TournamentGiftPanel;

// Every way in which the menu shows a reward. It grants none: the counters end where they began.
class RewardsPage : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _dialogs;
    Ref<Button> _btnChest, _btnCoins, _btnStars, _btnPowerUps, _btnPropeller, _btnCup, _btnBadge, _btnPeek;
    Ref<TournamentGiftPanel> _giftPanel;
};

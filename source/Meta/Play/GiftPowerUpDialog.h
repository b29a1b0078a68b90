#pragma once
#include "Board/Pieces/PieceId.h"
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class GameRewardAnimations;
class RewardIcon;
class Scrivo;

// Presents a power-up that the next level unlocks, and the few of it that the player is given.
class GiftPowerUpDialog : public AnimatedUIAsync<GiftPowerUpDialog>
{
public:
    static constexpr int GiftCount = 3;

    Task<> Show(Core::PowerUpType id);  // ends when the dialog has been closed and the power-ups have flown

    void Fields(FieldList& f) override;

private:
    Ref<RewardIcon> _icon;
    Ref<Scrivo> _txtName, _txtDesc, _txtAmount;
    Ref<Button> _btnClaim;

    Service<GameRewardAnimations> _rewardAnimations;
    Service<DynamicTexts> _texts;
};

#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Data/AssetRef.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class Button;
class MergeActionPopUp;
class Scrivo;
class Template;
class TournamentGiftItem;
class TournamentGiftPanel;
class ZestlePassLogic;

// Every way in which the menu shows a reward. It grants none: the counters end where they began.
class RewardsPage : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowPassPrizes();
    void ShowMergePrize();
    Task<> PlayStar();

    Ref<SceneObject> _dialogs, _starGoal;
    AssetRef<Template> _star;
    Ref<Button> _btnChest, _btnCoins, _btnStars, _btnPowerUps, _btnPropeller, _btnCup, _btnBadge, _btnPeek, _btnStar;
    Ref<TournamentGiftPanel> _giftPanel;
    Ref<TournamentGiftItem> _doubled;
    Ref<Button> _btnPass, _btnMergePrize;
    Ref<Scrivo> _txtPassReady;
    Ref<MergeActionPopUp> _mergePopUp;
    Service<const ZestlePassLogic> _pass;
};

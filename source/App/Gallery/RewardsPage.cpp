#include "App/Gallery/RewardsPage.h"

#include "App/Gallery/Parts/Effects/AnimatedStar.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Framework/Bank/BankIds.h"
#include "Meta/Merge/Screen/MergeActionPopUp.h"
#include "Meta/Rewards/Chest/TournamentGiftItem.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/Rewards.h"

void RewardsPage::Created()
{
    Scope& page = Owner().In();
    RewardsFeature.AddToMenu(page, *_dialogs);
    auto& rewards = page.Get<GameRewardAnimations>();
    auto& unlocks = page.Get<Topic<MergeEggUnlocked>>();
    const std::vector<BankItem> prizes{
        {BankId::Coin, 500}, {"Disco", 2}, {BankId::InfiniteHeart, 60}, {"ExplodeCellPowerUp", 1}, {BankId::Gem, 10}};

    OnPress(*_btnChest, [&rewards, prizes] { return rewards.ShowChestDialog("VioletChest", prizes); });
    OnPress(*_btnCoins, [&rewards] { return rewards.SpawnCoins(250); });
    OnPress(*_btnStars, [&rewards] { return rewards.SpawnRewardItem(BankId::Star, 4, 4, 2); });
    OnPress(*_btnPowerUps, [&rewards] { return rewards.SpawnPowerUps(Core::PowerUpType::Shuffle, 3, 0); });
    OnPress(*_btnPropeller, [&rewards] { return rewards.SpawnBoosters(Core::BoosterType::Propeller, 1, 0); });
    OnPress(*_btnCup, [&rewards] { return rewards.ShowRewardItem(BankId::StarCup); });
    _btnBadge->AddListener(
        [&unlocks] {
            unlocks.Publish({"MP10", {{BankId::Coin, 300}, {BankId::MergeMagnet, 60}}, 1});
        },
        Life());
    _btnPeek->AddListener([this, prizes] { _giftPanel->ShowPanel(prizes, _btnPeek->Owner()); }, Life());
    _btnPass->AddListener([this] { ShowPassPrizes(); }, Life());
    _txtPassReady->SetText(std::to_string(_pass->GetZestlePassReadyItemsCount()));
    _btnMergePrize->AddListener([this] { ShowMergePrize(); }, Life());
    OnPress(*_btnStar, [this] { return PlayStar(); });
    _doubled->SetPlayItemData(2, BankId::Star);
}

void RewardsPage::ShowPassPrizes() { _giftPanel->ShowPanel(_pass->GetZestlePassReadyItems(), _btnPass->Owner()); }

void RewardsPage::ShowMergePrize()
{
    constexpr int Coins = 300;
    auto& rewards = Owner().In().Get<GameRewardAnimations>();
    _mergePopUp->ShowPopUp(_btnMergePrize->Owner(), Coins, [&rewards] { rewards.SpawnCoins(Coins).Forget(); });
    _mergePopUp->ForceClaimMode();
}

Task<> RewardsPage::PlayStar()
{
    SceneObject& copy = _star->Copy(Owner().In(), *_dialogs);
    copy.SetPosition(_btnStar->Owner().Position());
    const Ref<AnimatedStar> star = copy.Get<AnimatedStar>();
    co_await star->Play(*_starGoal);
    star->Dispose();
}

void RewardsPage::Fields(FieldList& f)
{
    f.FIELDS(_dialogs, _giftPanel, _btnChest, _btnCoins, _btnStars, _btnPowerUps, _btnBadge, _btnPeek, _btnPropeller,
        _btnCup, _btnStar, _btnPass, _txtPassReady, _btnMergePrize, _mergePopUp, _star, _starGoal, _doubled);
}

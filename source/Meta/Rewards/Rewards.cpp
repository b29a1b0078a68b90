#include "Meta/Rewards/Rewards.h"

#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/MiniGameResults.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Screen.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Rewards/Chest/TournamentChestDialog.h"
#include "Meta/Rewards/Chest/TournamentChestItem.h"
#include "Meta/Rewards/Chest/TournamentGiftItem.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"
#include "Meta/Rewards/CoinSpawner.h"
#include "Meta/Rewards/CoinTemplate.h"
#include "Meta/Rewards/FlightTargets.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/Items/RewardItemKinds.h"
#include "Meta/Rewards/MergePrizeRewards.h"
#include "Meta/Rewards/ResultRewards.h"

static void AddRewardComponents(ComponentTypes& types)
{
    types.Add<BadgeUnlockedDialog>();
    types.Add<CoinSpawner>();
    types.Add<CoinTemplate>();
    types.Add<GameRewardAnimations>();
    types.Add<TournamentChestDialog>();
    types.Add<TournamentChestItem>();
    types.Add<TournamentGiftItem>();
    types.Add<TournamentGiftPanel>();
    types.Add<CenterGiftPanel, TournamentGiftPanel>();
    AddRewardItemKinds(types);
}

static void AddRewardsToMenu(Scope& menu, SceneObject& dialogs)
{
    auto& targets = menu.Add<FlightTargets>(menu.Get<SceneTree>(), menu.Get<Random>(), menu.Get<Topic<RewardFlight>>());

    SceneObject& flights = menu.Get<Assets>().Load<Template>("rewards/flights")->Copy(menu, *dialogs.Parent());
    auto& animations = flights.Get<GameRewardAnimations>();
    animations.SetChestPlace(dialogs);
    menu.Provide(animations);

    auto& preferences = menu.Get<PlayerPrefsPro>();
    auto& badgeDialog = BindTemplateAsync<BadgeUnlockedDialog>(menu, "rewards/badge-unlocked", dialogs);
    menu.Add<MergePrizeRewards>(animations, badgeDialog, preferences, menu.Get<Topic<MergeEggUnlocked>>(),
        menu.Get<Topic<ProfileBadgeUpdate>>());
    menu.Add<ResultRewards>(animations, targets, menu.Get<LevelResults>(), menu.Get<MiniGameResults>(),
        menu.Get<UserWallet>(), menu.Get<MenuState>(), menu.Get<LevelTournamentDef>(), menu.Get<LevelsData>(),
        preferences);
}

const Feature RewardsFeature{.AddComponents = AddRewardComponents, .AddToMenu = AddRewardsToMenu};

#include "Meta/Rewards/Rewards.h"

#include "Meta/Rewards/Chest/CenterGiftPanel.h"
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
    types.Add<CenterGiftPanel>();
    AddRewardItemKinds(types);
}

static void AddRewardsToMenu(Scope& menu, SceneObject& dialogs)
{
    menu.Add<FlightTargets>();

    SceneObject& flights = menu.Get<Assets>().Load<Template>("rewards/flights")->Copy(menu, *dialogs.Parent());
    auto& animations = flights.Get<GameRewardAnimations>();
    animations.SetChestPlace(dialogs);
    menu.Provide(animations);

    BindTemplateAsync<BadgeUnlockedDialog>(menu, "rewards/badge-unlocked", dialogs);
    menu.Add<MergePrizeRewards>();
    menu.Add<ResultRewards>();
}

const Feature RewardsFeature{.AddComponents = AddRewardComponents, .AddToMenu = AddRewardsToMenu};

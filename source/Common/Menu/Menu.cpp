#include "Common/Menu/Menu.h"
#include "Common/Menu/CanvasActivation.h"
#include "Common/Menu/Doors.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/MiniGameResults.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Menu/UnseenPrizes.h"
#include "Common/Menu/Widgets/Bump.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Menu/Widgets/FeatureLock.h"
#include "Common/Menu/Widgets/PrizeIcons.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Menu/Widgets/WalletCounter.h"
#include "Engine/Scene/Scene.h"

const Feature MenuFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            types.Add<Bump>();
            types.Add<CanvasActivation>();
            types.Add<Countdown>();
            types.Add<FeatureLock>();
            types.Add<ProgressBar>();
            types.Add<RewardIcon>();
            types.Add<WalletCounter>();
        },
    .AddToProject =
        [](Scope& project) {
            project.Add<MenuState>();
            project.Add<MiniGameResults>();
            project.Add<PrizeIcons>();
            project.Add<UnseenPrizes>();
            project.Add<PlayerLevels>();
            project.AddTopics<NeedTaskUpdate, DoneTaskUpdate, TeamBadgeUpdate, ProfileBadgeUpdate,
                NeedLeaderboardUpdate, DoneZestlePassUpdate, MergeEggUnlocked, ChangeMergeEpisode, MergeScreenClosed,
                AddMergeItem, RewardFlight>();
            project.Add<PlayDoor>();
            project.Add<ProfileDoor>();
            project.Add<TeamInfoDoor>();
            project.Add<InventoryDoor>();
            project.Add<JoinTeamDoor>();
            project.Add<PlayMiniGameDoor>();
        },
};

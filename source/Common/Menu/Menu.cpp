#include "Common/Menu/Menu.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/Bump.h"
#include "Common/Menu/CanvasActivation.h"
#include "Common/Menu/Countdown.h"
#include "Common/Menu/Doors.h"
#include "Common/Menu/FeatureLock.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/MiniGameResults.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Menu/PrizeIcons.h"
#include "Common/Menu/ProgressBar.h"
#include "Common/Menu/RewardIcon.h"
#include "Common/Menu/WalletCounter.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/StaticVariables.h"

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
            project.Add<PrizeIcons>(project.Get<StaticVariables>(), project.Get<Assets>());
            project.Add<PlayerLevels>(project.Get<UserWallet>(), project.Get<LevelsData>(), project.Get<DynamicTexts>(),
                project.Get<IOnlineTime>(), project.Get<IBankApi>());
            project.AddTopics<NeedTaskUpdate, DoneTaskUpdate, TeamBadgeUpdate, ProfileBadgeUpdate,
                NeedLeaderboardUpdate, DoneZestlePassUpdate, MergeEggUnlocked, RewardFlight>();
            project.Add<PlayDoor>();
            project.Add<ProfileDoor>();
            project.Add<TeamInfoDoor>();
            project.Add<InventoryDoor>();
            project.Add<JoinTeamDoor>();
            project.Add<PlayMiniGameDoor>();
        },
};

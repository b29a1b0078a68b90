#include "Common/Menu/Menu.h"
#include "Common/Menu/Doors.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/MenuState.h"

const Feature MenuFeature{
    .AddToProject =
        [](Scope& project) {
            project.Add<MenuState>();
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

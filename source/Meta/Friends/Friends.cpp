#include "Meta/Friends/Friends.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Friends/Adding/AddFriendsDialog.h"
#include "Meta/Friends/Adding/AddFriendsItem.h"
#include "Meta/Friends/Adding/DeepLinkController.h"
#include "Meta/Friends/Adding/ShareSheet.h"
#include "Meta/Friends/FriendListHandler.h"
#include "Meta/Friends/FriendManager.h"
#include "Meta/Friends/FriendsLeaderboard.h"
#include "Meta/Friends/LeaderboardBadge.h"
#include "Meta/Friends/ManageFriendsHandler.h"
#include "Meta/Friends/Rows/PendingFriendItem.h"
#include "Meta/Friends/Rows/SentFriendRequestItem.h"
#include "Meta/Friends/Rows/SuggestFriendItem.h"

static void AddFriendsComponents(ComponentTypes& types)
{
    types.Add<AddFriendsDialog>();
    types.Add<AddFriendsItem>();
    types.Add<FriendListHandler>();
    types.Add<FriendsLeaderboard>();
    types.Add<LeaderboardBadge>();
    types.Add<ManageFriendsHandler>();
    types.Add<PendingFriendItem>();
    types.Add<SentFriendRequestItem>();
    types.Add<ShareSheet>();
    types.Add<SuggestFriendItem>();
}

static void AddFriendsServices(Scope& project)
{
    project.AddTopics<CopyRequested>();
    project.Add<FriendManager>();
    project.Add<DeepLinkController>();
}

static void AddFriendsDialogs(Scope& menu, SceneObject& dialogs)
{
    BindTemplateAsync<AddFriendsDialog>(menu, "friends/add", dialogs);
    BindTemplateAsync<ShareSheet>(menu, "friends/share", dialogs);
}

const Feature FriendsFeature{
    .AddComponents = AddFriendsComponents, .AddToProject = AddFriendsServices, .AddToMenu = AddFriendsDialogs};

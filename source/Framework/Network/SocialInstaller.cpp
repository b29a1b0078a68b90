#include "Framework/Network/SocialInstaller.h"
#include "Engine/Services/Scope.h"
#include "Framework/Chat/ChatApi.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Friends/FriendAPI.h"
#include "Framework/Friends/FriendDeepLink.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Notification/INotificationApi.h"
#include "Framework/Notification/NotificationManager.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Teams/TeamManager.h"
#include "Framework/Teams/TeamsApi.h"
#include "Framework/Tournament/LeaderboardApi.h"
#include "Framework/Tournament/TournamentApi.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Users/Social/FacebookApi.h"
#include "Framework/Users/Social/FacebookManager.h"
#include "Framework/Users/Social/NoSocialLogin.h"
#include "Framework/Users/UsersApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"

static void AddUserClients(Scope& project, IGameServerConnection& connection)
{
    project.Add<FriendAPI, IFriendAPI>(connection, project.Get<Topic<NeedFriendsUpdate>>(),
        project.Get<Topic<DoneFriendsUpdate>>(), project.Get<NotificationManager>(), project.Get<FriendList>());
    project.Add<FriendDeepLink, IFriendDeepLink>();
    auto& users = project.Add<UsersApi, IUsersApi>(connection, project.Get<IStorageSync>(), project.Get<MyProfile>(),
        project.Get<Topic<DoneUserUpdate>>(), project.Get<MyTeam>(), project.Get<Topic<DoneTeamUpdate>>());
    project.Add<FacebookApi, IFacebookApi>(connection);
    project.Add<FacebookManager>(project.Add<NoSocialLogin, ISocialLogin>(), users, project.Get<Topic<AppResumed>>());
}

static void AddTeamClients(Scope& project, IGameServerConnection& connection)
{
    auto& team = project.Get<MyTeam>();
    auto& profile = project.Get<MyProfile>();
    auto& needTeamUpdate = project.Get<Topic<NeedTeamUpdate>>();
    auto& chat =
        project.Add<ChatApi, IChatApi>(connection, team, profile, project.Get<PlayerPrefsPro>(), project.Get<Clock>());
    // TeamsApi subscribes first, so that MyTeam is up to date when TeamManager notifies the screens.
    project.Add<TeamsApi, ITeamsApi>(connection, team, needTeamUpdate, project.Get<Topic<DoneTeamUpdate>>(),
        project.Get<Topic<NeedExchangesUpdate>>(), chat, project.Get<INotificationApi>(), profile,
        project.Get<ExchangesInbox>(), project.Get<Topic<DoneExchangesUpdate>>(), project.Get<IStorageSync>());
    project.Add<TeamManager, ITeamManager>(chat, project.Get<NotificationManager>(), team, profile, needTeamUpdate);
}

void AddSocialClients(Scope& project)
{
    auto& connection = project.Get<IGameServerConnection>();
    AddUserClients(project, connection);
    AddTeamClients(project, connection);
    project.Add<LeaderboardApi, ILeaderboardApi>(connection);
    project.Add<TournamentApi, ITournamentApi>(connection);
}

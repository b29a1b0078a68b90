#include "Framework/Network/SocialInstaller.h"
#include "Engine/Services/Scope.h"
#include "Framework/Chat/ChatApi.h"
#include "Framework/Friends/FriendAPI.h"
#include "Framework/Friends/FriendDeepLink.h"
#include "Framework/Teams/TeamManager.h"
#include "Framework/Teams/TeamsApi.h"
#include "Framework/Tournament/LeaderboardApi.h"
#include "Framework/Tournament/TournamentApi.h"
#include "Framework/Users/Social/FacebookApi.h"
#include "Framework/Users/Social/FacebookManager.h"
#include "Framework/Users/Social/NoSocialLogin.h"
#include "Framework/Users/UsersApi.h"

void AddSocialClients(Scope& project)
{
    project.Add<FriendAPI, IFriendAPI>();
    project.Add<FriendDeepLink, IFriendDeepLink>();
    project.Add<UsersApi, IUsersApi>();
    project.Add<FacebookApi, IFacebookApi>();
    project.Add<NoSocialLogin, ISocialLogin>();
    project.Add<FacebookManager>();
    project.Add<ChatApi, IChatApi>();
    // TeamsApi subscribes first, so that MyTeam is up to date when TeamManager notifies the screens.
    project.Add<TeamsApi, ITeamsApi>();
    project.Add<TeamManager, ITeamManager>();
    project.Add<LeaderboardApi, ILeaderboardApi>();
    project.Add<TournamentApi, ITournamentApi>();
}

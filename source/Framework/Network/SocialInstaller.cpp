#include "Framework/Network/SocialInstaller.h"
#include "Engine/Services/AddInjected.h"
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
    AddInjected<FriendAPI, IFriendAPI>(project);
    project.Add<FriendDeepLink, IFriendDeepLink>();
    AddInjected<UsersApi, IUsersApi>(project);
    AddInjected<FacebookApi, IFacebookApi>(project);
    project.Add<NoSocialLogin, ISocialLogin>();
    AddInjected<FacebookManager>(project);
    AddInjected<ChatApi, IChatApi>(project);
    // TeamsApi subscribes first, so that MyTeam is up to date when TeamManager notifies the screens.
    AddInjected<TeamsApi, ITeamsApi>(project);
    AddInjected<TeamManager, ITeamManager>(project);
    AddInjected<LeaderboardApi, ILeaderboardApi>(project);
    AddInjected<TournamentApi, ITournamentApi>(project);
}

#pragma once
#include "Common/Menu/Doors.h"
#include "Meta/Widgets/ChangeNameDialog.h"

class ITeamsApi;

// The ways to a player's profile and a team's page, and the question for a name before a player meets others. A service
// of the menu.
class SocialDialogs : public Object
{
public:
    SocialDialogs(NetworkCaller& networkCaller, IUsersApi& usersApi, ITeamsApi& teamsApi, MyProfile& myProfile,
        ProfileDoor& profileDoor, TeamInfoDoor& teamInfoDoor, ChangeNameDialog::Factory& changeNameDialog)
        : _networkCaller(networkCaller), _usersApi(usersApi), _teamsApi(teamsApi), _myProfile(myProfile),
          _profileDoor(profileDoor), _teamInfoDoor(teamInfoDoor), _changeNameDialog(changeNameDialog)
    {}

    // They ask the server behind its dialogs, then open the page. False when the player gave up or was refused.
    Task<bool> ShowProfile(std::string userId);
    Task<bool> ShowTeam(std::string teamId);

    // Runs the action at once, or when the player has saved the name that they lacked.
    Task<> WithName(std::function<void()> action);

private:
    NetworkCaller& _networkCaller;
    IUsersApi& _usersApi;
    ITeamsApi& _teamsApi;
    MyProfile& _myProfile;
    ProfileDoor& _profileDoor;
    TeamInfoDoor& _teamInfoDoor;
    ChangeNameDialog::Factory& _changeNameDialog;
};

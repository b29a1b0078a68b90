#pragma once
#include "Common/Menu/Doors.h"
#include "Engine/Services/Service.h"
#include "Meta/Widgets/ChangeNameDialog.h"

class ITeamsApi;

// The ways to a player's profile and a team's page, and the question for a name before a player meets others. A service
// of the menu.
class SocialDialogs : public Object
{
public:
    // They ask the server behind its dialogs, then open the page. False when the player gave up or was refused.
    Task<bool> ShowProfile(std::string userId);
    Task<bool> ShowTeam(std::string teamId);

    // Runs the action at once, or when the player has saved the name that they lacked.
    Task<> WithName(std::function<void()> action);

private:
    Service<NetworkCaller> _networkCaller;
    Service<IUsersApi> _usersApi;
    Service<ITeamsApi> _teamsApi;
    Service<MyProfile> _myProfile;
    Service<ProfileDoor> _profileDoor;
    Service<TeamInfoDoor> _teamInfoDoor;
    Service<ChangeNameDialog::Factory> _changeNameDialog;
};

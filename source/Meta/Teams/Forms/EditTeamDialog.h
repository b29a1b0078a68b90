#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Base/Ref.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include <string>

class Button;
class ITeamsApi;
class MyTeam;
class NetworkCaller;
class TeamForm;
struct DoneTeamUpdate;
struct NeedLeaderboardUpdate;

// Changes the settings of the player's team.
class EditTeamDialog : public AnimatedUIAsync<EditTeamDialog>
{
public:
    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnSaveClick();

    Ref<TeamForm> _form;
    Ref<Button> _save;

    Service<MyTeam> _myTeam;
    Service<ITeamsApi> _teamsApi;
    Service<NetworkCaller> _networkCaller;
    Service<Topic<DoneTeamUpdate>> _doneTeamUpdate;
    Service<Topic<NeedLeaderboardUpdate>> _needLeaderboardUpdate;

    std::string _teamId;
};

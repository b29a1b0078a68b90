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
    void Init(MyTeam& myTeam, ITeamsApi& teamsApi, NetworkCaller& networkCaller, Topic<DoneTeamUpdate>& doneTeamUpdate,
        Topic<NeedLeaderboardUpdate>& needLeaderboardUpdate);
    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnSaveClick();

    Ref<TeamForm> _form;
    Ref<Button> _save;

    std::string _teamId;

    MyTeam* _myTeam = nullptr;
    ITeamsApi* _teamsApi = nullptr;
    NetworkCaller* _networkCaller = nullptr;
    Topic<DoneTeamUpdate>* _doneTeamUpdate = nullptr;
    Topic<NeedLeaderboardUpdate>* _needLeaderboardUpdate = nullptr;
};

#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Base/Ref.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include <string>

class Button;
class EmblemView;
class ITeamManager;
class ITeamsApi;
class MyTeam;
class NetworkCaller;
class Scrivo;
class TeamData;
class TeamLogoSprites;
class TeamMembership;
struct NeedLeaderboardUpdate;
struct SwitchTabIndex;

// Asks a member whether to leave their team for another one, and does it.
class ChangeTeamDialog : public AnimatedUIAsync<ChangeTeamDialog>
{
public:
    void SetTeamData(const TeamData& newTeam);

    void Init(MyTeam& myTeam, TeamMembership& membership, ITeamsApi& teamsApi, TeamLogoSprites& teamLogos,
        NetworkCaller& networkCaller, ITeamManager& teamManager, Topic<NeedLeaderboardUpdate>& needLeaderboardUpdate,
        Topic<SwitchTabIndex>& switchTab);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Btn_Yes_Click();

    Ref<EmblemView> _imgCurrentTeamLogo, _imgNewTeamLogo;
    Ref<Scrivo> _txtCurrentTeamName, _txtNewTeamName;
    Ref<Button> _btnYes;

    std::string _newTeamId;

    MyTeam* _myTeam = nullptr;
    TeamMembership* _membership = nullptr;
    ITeamsApi* _teamsApi = nullptr;
    TeamLogoSprites* _teamLogos = nullptr;
    NetworkCaller* _networkCaller = nullptr;
    ITeamManager* _teamManager = nullptr;
    Topic<NeedLeaderboardUpdate>* _needLeaderboardUpdate = nullptr;
    Topic<SwitchTabIndex>* _switchTab = nullptr;
};

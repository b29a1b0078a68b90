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

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Btn_Yes_Click();

    Ref<EmblemView> _imgCurrentTeamLogo, _imgNewTeamLogo;
    Ref<Scrivo> _txtCurrentTeamName, _txtNewTeamName;
    Ref<Button> _btnYes;

    Service<MyTeam> _myTeam;
    Service<TeamMembership> _membership;
    Service<ITeamsApi> _teamsApi;
    Service<TeamLogoSprites> _teamLogos;
    Service<NetworkCaller> _networkCaller;
    Service<ITeamManager> _teamManager;
    Service<Topic<NeedLeaderboardUpdate>> _needLeaderboardUpdate;
    Service<Topic<SwitchTabIndex>> _switchTab;

    std::string _newTeamId;
};

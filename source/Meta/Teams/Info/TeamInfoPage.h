#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Base/Ref.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Teams/TeamData.h"
#include "Meta/Teams/Forms/EditTeamDialog.h"
#include "Meta/Teams/Joining/ChangeTeamDialog.h"
#include "Meta/Teams/Joining/LeaveTeamDialog.h"
#include <optional>
#include <string>

class Button;
class DynamicTexts;
class EmblemView;
class ITeamManager;
class ITeamsApi;
class MyTeam;
class NetworkCaller;
class RecyclingList;
class Scrivo;
class SocialDialogs;
class TeamActionPopUp;
class TeamLogoSprites;
class TeamMemberRowView;
class TeamMembership;
class Toast;
class UserWallet;
struct DoneTeamUpdate;

// One team in full, with its members by level. From here the player joins, leaves or edits it and manages its members.
class TeamInfoPage : public AnimatedUIAsync<TeamInfoPage>
{
public:
    using Params = TeamData;

    // A team without an id stands for the player's own.
    void Created() override;
    void Started() override { Show(_teamData); }
    void Fields(FieldList& f) override;

private:
    void Show(TeamData team);
    void UpdateHeader();
    void UpdateButtons();
    void SetMemberRow(TeamMemberRowView& row, int index);
    void OnDoneTeamUpdate();
    std::optional<TeamRole> MyRole() const;  // in the team that is shown

    Task<> OnJoinClicked();
    Task<> OnLeaveClicked();
    Task<> AcceptLeave();
    Task<> OnEditClicked();

    Task<> OnKickClicked(TeamMember member);
    Task<> OnPromoteClicked(TeamMember member);
    Task<> OnDemoteClicked(TeamMember member);
    Task<> ViewUserProfile(std::string userId);

    Ref<Scrivo> _name, _description, _capacity, _teamScore, _requiredLevel, _teamType;
    Ref<Scrivo> _activity;  // optional
    Ref<EmblemView> _teamLogo;
    Ref<Button> _leave, _join, _edit;
    Ref<RecyclingList> _teamMembers;
    Ref<TeamActionPopUp> _teamActionPopUp;

    TeamData _teamData = Given();  // kept with its members in the order of their rows
    Service<MyTeam> _myTeam;
    Service<TeamMembership> _membership;
    Service<ITeamsApi> _teamsApi;
    Service<ITeamManager> _teamManager;
    Service<NetworkCaller> _networkCaller;
    Service<SocialDialogs> _socialDialogs;
    Service<UserWallet> _userWallet;
    Service<TeamLogoSprites> _teamLogos;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
    Service<LeaveTeamDialog::Factory> _leaveDialog;
    Service<ChangeTeamDialog::Factory> _changeDialog;
    Service<EditTeamDialog::Factory> _editDialog;
    Service<Topic<DoneTeamUpdate>> _teamUpdates;

    Ref<LeaveTeamDialog> _leaveQuestion;  // while the page asks it
};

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
class TeamInfoPage : public AnimatedUIAsync<TeamData, TeamInfoPage>
{
public:
    // A team without an id stands for the player's own.
    void Init(TeamData team, MyTeam& myTeam, TeamMembership& membership, ITeamsApi& teamsApi, ITeamManager& teamManager,
        NetworkCaller& networkCaller, SocialDialogs& socialDialogs, UserWallet& userWallet, TeamLogoSprites& teamLogos,
        Toast& toast, DynamicTexts& texts, LeaveTeamDialog::Factory& leaveDialog,
        ChangeTeamDialog::Factory& changeDialog, EditTeamDialog::Factory& editDialog,
        Topic<DoneTeamUpdate>& teamUpdates);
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
    Ref<LeaveTeamDialog> _leaveQuestion;  // while the page asks it

    TeamData _teamData;  // a copy, with the members in the order of their rows

    MyTeam* _myTeam = nullptr;
    TeamMembership* _membership = nullptr;
    ITeamsApi* _teamsApi = nullptr;
    ITeamManager* _teamManager = nullptr;
    NetworkCaller* _networkCaller = nullptr;
    SocialDialogs* _socialDialogs = nullptr;
    UserWallet* _userWallet = nullptr;
    TeamLogoSprites* _teamLogos = nullptr;
    Toast* _toast = nullptr;
    DynamicTexts* _texts = nullptr;
    LeaveTeamDialog::Factory* _leaveDialog = nullptr;
    ChangeTeamDialog::Factory* _changeDialog = nullptr;
    EditTeamDialog::Factory* _editDialog = nullptr;
};

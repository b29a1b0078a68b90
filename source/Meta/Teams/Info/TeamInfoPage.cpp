#include "Meta/Teams/Info/TeamInfoPage.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Network/ConnectionType.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Format.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/Response.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Meta/Teams/Info/TeamActionPopUp.h"
#include "Meta/Teams/Info/TeamMemberRowView.h"
#include "Meta/Teams/PlayerText.h"
#include "Meta/Teams/TeamMembership.h"
#include "Meta/Teams/TeamRoles.h"
#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/SocialDialogs.h"
#include <algorithm>

void TeamInfoPage::Created()
{
    AnimatedDialog::Created();
    if (_teamData.Id.empty() && _myTeam->Team) _teamData = *_myTeam->Team;
    _teamUpdates->Subscribe(Life(), [this](const DoneTeamUpdate&) { OnDoneTeamUpdate(); });
    OnPress(*_join, [this] { return _socialDialogs->WithName([this] { OnJoinClicked().Forget(); }); });
    OnPress(*_leave, [this] { return OnLeaveClicked(); });
    OnPress(*_edit, [this] { return OnEditClicked(); });

    _teamActionPopUp->KickClicked = [this](const TeamMember& member) { OnKickClicked(member).Forget(); };
    _teamActionPopUp->PromoteClicked = [this](const TeamMember& member) { OnPromoteClicked(member).Forget(); };
    _teamActionPopUp->DemoteClicked = [this](const TeamMember& member) { OnDemoteClicked(member).Forget(); };
    _teamActionPopUp->ViewProfileClicked = [this](const TeamMember& member) { ViewUserProfile(member.Id).Forget(); };

    // What the page offers depends on a role that the player no longer has.
    for (auto* notices : {&_teamManager->JoinRequestAccepted, &_teamManager->UserKicked})
        notices->Subscribe(Life(), [this](const ITeamManager::Notice&) {
            if (_leaveQuestion) _leaveQuestion->CloseAnimated();
            CloseAnimated();
        });

    _teamMembers->SetRow = [this](SceneObject& row, int index) { SetMemberRow(row.Get<TeamMemberRowView>(), index); };
}

// ---- what it shows ----

void TeamInfoPage::Show(TeamData team)
{
    const std::vector<TeamMember> before = std::move(_teamData.Members);
    _teamData = std::move(team);
    std::ranges::stable_sort(_teamData.Members, std::greater(), &TeamMember::GetLevel);
    UpdateHeader();
    UpdateButtons();
    _teamMembers->SetRowCount(int(_teamData.Members.size()));
    // Most updates change nobody, and must not take the buttons from under the finger.
    const auto isSame = [](const TeamMember& a, const TeamMember& b) { return a.Id == b.Id && a.Role == b.Role; };
    if (!std::ranges::equal(before, _teamData.Members, isSame)) _teamActionPopUp->Close();
}

void TeamInfoPage::UpdateHeader()
{
    // The team's own count is that of its last reading; the list also follows who came and went since.
    const auto applicants = std::ranges::count(_teamData.Members, TeamRole::JoinRequest, &TeamMember::Role);
    const int members =
        _teamData.Members.empty() ? _teamData.MemberCount : int(std::ssize(_teamData.Members) - applicants);

    _name->SetText(PlayerText::Name(_teamData.Name));
    _description->SetText(PlayerText::Message(_teamData.Description));
    _capacity->SetText(Format("{0}/{1}", members, _teamData.MaximumMembers));
    _requiredLevel->SetText(std::to_string(_teamData.GetRequiredLevel()));
    _teamType->SetText(_texts->GetText(TeamTypeKey(_teamData.Type)));
    _teamScore->SetText(std::to_string(_teamData.GetScore()));
    if (_activity) _activity->SetText(std::to_string(_teamData.GetActivity()));
    _teamLogo->Show((*_teamLogos)[_teamData.Logo]);
}

void TeamInfoPage::UpdateButtons()
{
    const std::optional<TeamRole> role = MyRole();
    _join->Owner().SetActive(!role);
    _leave->Owner().SetActive(role.has_value());
    _edit->Owner().SetActive(role && *role <= TeamRole::CoLeader);
}

void TeamInfoPage::SetMemberRow(TeamMemberRowView& row, int index)
{
    const TeamMember& member = _teamData.Members.at(size_t(index));
    row.UpdateContent(
        member, index + 1, [this, member, &row] { _teamActionPopUp->Show(MyRole(), member, row.Owner()); });
}

void TeamInfoPage::OnDoneTeamUpdate()
{
    if (_myTeam->HasTeam() && _myTeam->Team->Id == _teamData.Id) Show(*_myTeam->Team);
}

std::optional<TeamRole> TeamInfoPage::MyRole() const
{
    const TeamMember* me = _teamData.FindMember(_membership->UserId());
    return me ? std::optional(me->Role) : std::nullopt;
}

// The team's chat is told before a change. That may take as long as the change itself, so this runs behind its dialog.
template <class R> static Task<R> After(Task<> notice, std::function<Task<R>()> call)
{
    co_await notice.Ended();
    co_return co_await call();
}

// ---- the player and the team ----

Task<> TeamInfoPage::OnJoinClicked()
{
    if ((*_userWallet)[BankId::Level] + 1 < _teamData.GetRequiredLevel())
        co_return _toast->Show(_texts->GetText("LevelIsLowForTeam"));
    if (_membership->IsMember())
    {
        const Ref<ChangeTeamDialog> dialog = co_await _changeDialog->Create();
        dialog->SetTeamData(_teamData);
        co_return CloseAnimated();
    }

    const bool hasAskedElsewhere = _myTeam->HasTeam();
    auto join = [this, hasAskedElsewhere, id = _teamData.Id] {
        return hasAskedElsewhere ? _teamsApi->ChangeTeam(id) : _teamsApi->JoinTeam(id);
    };
    const ResponseOf<TeamData> joined = co_await _networkCaller->Invoke(join, ConnectionType::ForceRetryCancel);
    if (!joined.IsSuccessful()) co_return;

    if (Exists()) Show(joined.Result);
    if (!_membership->IsMember()) _toast->Show(_texts->GetText("JoinRequestSent"));
    else if (!hasAskedElsewhere)
        _teamManager->SendUserJoinMessage(_membership->UserId(), _membership->DisplayName()).Forget();
}

Task<> TeamInfoPage::OnLeaveClicked()
{
    _leaveQuestion = co_await _leaveDialog->Create();
    _leaveQuestion->SetCallback([page = Ref(*this)] {
        if (page) page->AcceptLeave().Forget();
    });
}

Task<> TeamInfoPage::AcceptLeave()
{
    const std::string userId = _membership->UserId();
    // Who has only asked to join cannot write in the team's chat.
    const Task<> notice =
        _membership->IsMember() ? _teamManager->SendUserLeftMessage(userId, _membership->DisplayName()) : Task<>();
    const ResponseOf<bool> wasDeleted = co_await _networkCaller->Invoke(
        [&] { return After<ResponseOf<bool>>(notice, [this] { return _teamsApi->LeaveTeam(); }); },
        ConnectionType::ForceRetryCancel);
    if (!wasDeleted.IsSuccessful()) co_return;

    _myTeam->Clear();
    if (!Exists()) co_return;
    if (wasDeleted.Result) co_return CloseAnimated();
    std::erase_if(_teamData.Members, [&](const TeamMember& member) { return member.Id == userId; });
    Show(_teamData);
}

Task<> TeamInfoPage::OnEditClicked()
{
    co_await _editDialog->Create();
    CloseAnimated();
}

// ---- its members; the page follows when the team's update arrives ----

Task<> TeamInfoPage::OnKickClicked(TeamMember member)
{
    // Who is only turned down has never been in the team.
    const Task<> notice = member.Role == TeamRole::JoinRequest
                              ? Task<>()
                              : _teamManager->SendTeamUserKickedMessage(member.GetDisplayName());
    co_await _networkCaller->Invoke([&] { return After<Response>(notice, [&] { return _teamsApi->Kick(member); }); },
        ConnectionType::ForceRetryCancel);
}

Task<> TeamInfoPage::OnPromoteClicked(TeamMember member)
{
    const Task<> notice = member.Role == TeamRole::JoinRequest
                              ? _teamManager->SendJoinRequestAcceptedMessage(member.GetDisplayName())
                              : Task<>();
    co_await _networkCaller->Invoke([&] { return After<Response>(notice, [&] { return _teamsApi->Promote(member); }); },
        ConnectionType::ForceRetryCancel);
}

Task<> TeamInfoPage::OnDemoteClicked(TeamMember member)
{
    co_await _networkCaller->Invoke([&] { return _teamsApi->Demote(member); }, ConnectionType::ForceRetryCancel);
}

Task<> TeamInfoPage::ViewUserProfile(std::string userId)
{
    const bool isShown = co_await _socialDialogs->ShowProfile(userId);
    if (isShown && Exists()) CloseAnimated();
}

void TeamInfoPage::Fields(FieldList& f)
{
    f.FIELDS(_name, _description, _capacity, _teamScore, _requiredLevel, _teamType, _activity, _teamLogo, _leave, _join,
        _edit, _teamMembers, _teamActionPopUp);
}

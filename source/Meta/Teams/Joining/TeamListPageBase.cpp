#include "Meta/Teams/Joining/TeamListPageBase.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Meta/Teams/Joining/TeamRowView.h"
#include "Meta/Teams/TeamMembership.h"
#include "Meta/Widgets/LoadPanel.h"
#include <string>

void TeamListPageBase::Created()
{
    _teamUpdates->Subscribe(Life(), [this](const DoneTeamUpdate&) { DropUnneededRows(); });
    _recyclingList->SetRow = [this](SceneObject& row, int index) { SetItem(row.Get<TeamRowView>(), size_t(index)); };
}

// Who has found a team will hardly look for another one. The page loads again whenever it is shown.
void TeamListPageBase::DropUnneededRows()
{
    if (IsActive() || _teams.empty() || !_membership->IsMember()) return;
    _teams.clear();
    _recyclingList->DestroyRows();
}

void TeamListPageBase::Load(Request request)
{
    _request = std::move(request);
    if (_teams.empty()) _loadPanel->Load([this](CancelToken load) { return Fetch(load); }).Forget();
    else _loadPanel->Reload().Forget();
}

Task<bool> TeamListPageBase::Fetch(CancelToken load)
{
    ResponseOf<std::vector<TeamData>> response = co_await _request();
    if (load.IsCancelled() || !Exists()) co_return false;
    if (!response.IsSuccessful())
    {
        // The rows stay, and no panel says it. The list also reloads out of sight, whenever the menu opens.
        const float x = Owner().Position().X;
        if (!_teams.empty() && IsActive() && x >= 0 && x <= _screen->Size().X) TellFailure(response);
        co_return false;
    }
    _teams = std::move(response.Result);
    _recyclingList->SetRowCount(int(_teams.size()));
    _recyclingList->Owner().Get<ScrollView>().SetNormalisedPosition({0, 1});
    _loadPanel->ShowEmpty(_teams.empty());
    co_return true;
}

void TeamListPageBase::SetItem(TeamRowView& row, size_t index)
{
    const TeamData& team = _teams.at(index);
    row.UpdateContent(team, [this, team] { return OnResultClicked(team); });
}

Task<> TeamListPageBase::OnResultClicked(TeamData team)
{
    const CancelToken opening = _opening.Begin();
    ResponseOf<std::vector<TeamMember>> members = co_await _teamsApi->GetMembers(team.Id);
    if (opening.IsCancelled() || !Exists() || !IsActive()) co_return;
    if (!members.IsSuccessful()) co_return TellFailure(members);
    team.Members = std::move(members.Result);
    co_await _teamInfoDoor->Create(std::move(team));
}

void TeamListPageBase::TellFailure(const Response& response)
{
    Log::Warning("Teams cannot be read: {0}", response.ErrorMessage());
    const std::string fault = response.Exception->FaultKey();
    _toast->Show(_texts->GetText(_texts->Has(fault) ? fault : "ServerError"));
}

void TeamListPageBase::Fields(FieldList& f) { f.FIELDS(_recyclingList, _loadPanel); }

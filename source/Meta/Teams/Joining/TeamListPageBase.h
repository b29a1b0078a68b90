#pragma once
#include "Common/Menu/Doors.h"
#include "Common/Menu/Latest.h"
#include "Engine/Base/Cancel.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Response.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Teams/TeamsApi.h"
#include <functional>
#include <vector>

class DynamicTexts;
class ITeamsApi;
class LoadPanel;
class RecyclingList;
class Response;
class Screen;
class TeamMembership;
class TeamRowView;
class Toast;
struct DoneTeamUpdate;

// A list of teams from the server; a row opens its team's info page.
class TeamListPageBase : public Component
{
public:
    void Created() override;
    void OnDisabled() override { DropUnneededRows(); }
    void Fields(FieldList& f) override;

protected:
    using Request = std::function<Task<ResponseOf<std::vector<TeamData>>>()>;

    void Load(Request request);  // the newest one fills the list
    ITeamsApi& TeamsApi() const { return *_teamsApi; }

private:
    Task<bool> Fetch(CancelToken load);
    void SetItem(TeamRowView& row, size_t index);
    Task<> OnResultClicked(TeamData team);
    void DropUnneededRows();
    void TellFailure(const Response& response);

    Ref<RecyclingList> _recyclingList;
    Ref<LoadPanel> _loadPanel;

    Service<ITeamsApi> _teamsApi;
    Service<TeamInfoDoor> _teamInfoDoor;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
    Service<const Screen> _screen;
    Service<const TeamMembership> _membership;
    Service<Topic<DoneTeamUpdate>> _teamUpdates;

    Request _request;
    std::vector<TeamData> _teams;
    Latest _opening;
};

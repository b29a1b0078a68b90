#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Tournament/Leaderboard.h"

class ILeaderboardApi;
class LoadPanel;
class RecyclingList;
struct MenuState;
struct NeedLeaderboardUpdate;

// The base of every ranking: loads it whenever it is shown, behind the panels for waiting and for no network. A page
// fetches its records, calls ShowRows, and fills the rows that come into sight. Its template is leaderboard/ranking.
class LeaderboardHandler : public Component
{
public:
    void Created() override;  // an override calls the base version first
    void OnEnabled() override;
    void OnDisabled() override;
    void Update() override;
    void Fields(FieldList& f) override;

protected:
    static constexpr int PageSize = 100;

    // Answers whether the server did. A load whose token is cancelled has been overtaken, and shows nothing.
    virtual Task<bool> LoadLeaderboardRecords(CancelToken load) = 0;
    virtual void SetItem(SceneObject& row, int index) = 0;
    virtual Task<> LoadLeaderboardInternal();  // empties the list and loads it, with the panels
    void Reload();                             // its rows stay in sight until the new ones are here

    void ShowRows(size_t count);  // 0 shows the panel for an empty list
    void ScrollTo(ptrdiff_t row);

    Service<ILeaderboardApi> LeaderboardApi;

private:
    Task<> LoadSoon();
    void OnTeamUpdate();

    Ref<LoadPanel> _loadPanel;
    Ref<RecyclingList> _recyclingList;
    Service<MenuState> _menuState;
    Service<Topic<NeedLeaderboardUpdate>> _teamChanges;
    Latest _firstLoad;
    bool _wasOnRanksTab = false;
};

#include "Meta/Leaderboard/LeaderboardHandler.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/MenuState.h"
#include "Common/ShellMessages.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Widgets/LoadPanel.h"

void LeaderboardHandler::Created()
{
    _teamChanges->Subscribe(Life(), [this](const NeedLeaderboardUpdate&) { OnTeamUpdate(); });
    _recyclingList->SetRow = [this](SceneObject& row, int index) { SetItem(row, index); };
}

void LeaderboardHandler::OnEnabled()
{
    _wasOnRanksTab = _menuState->ActiveTab == RanksTabIndex;
    LoadSoon().Forget();
}

// The menu's pages stay enabled out of sight, while the player changes name or team, or the network comes back.
void LeaderboardHandler::Update()
{
    const bool isOnRanksTab = _menuState->ActiveTab == RanksTabIndex;
    if (isOnRanksTab && !_wasOnRanksTab) Reload();
    _wasOnRanksTab = isOnRanksTab;
}

void LeaderboardHandler::OnDisabled()
{
    _firstLoad.Cancel();
    if (_loadPanel) _loadPanel->Cancel();
    if (_recyclingList) _recyclingList->Clear();
}

// The tabs around the page are set up first: a page that they hide again asks the server nothing.
Task<> LeaderboardHandler::LoadSoon()
{
    co_await Frames(2, _firstLoad.Begin());
    co_await LoadLeaderboardInternal();
}

Task<> LeaderboardHandler::LoadLeaderboardInternal()
{
    _recyclingList->Clear();
    _recyclingList->Owner().Get<Rectangle>().SetAnchoredPosition({0, 0});  // a new list is read from its top
    return _loadPanel->Load([this](CancelToken load) { return LoadLeaderboardRecords(load); });
}

void LeaderboardHandler::Reload() { _loadPanel->Reload().Forget(); }

void LeaderboardHandler::ShowRows(size_t count)
{
    _recyclingList->SetRowCount(int(count));
    _loadPanel->ShowEmpty(count == 0);
}

void LeaderboardHandler::ScrollTo(ptrdiff_t row) { _recyclingList->ScrollTo(int(row)); }

// A team is changed on the team tab; the rankings catch up meanwhile, out of sight.
void LeaderboardHandler::OnTeamUpdate()
{
    if (!IsActive() || _menuState->ActiveTab != TeamTabIndex) return;
    Log::Info("ReloadLeaderboard");
    Reload();
}

void LeaderboardHandler::Fields(FieldList& f) { f.FIELDS(_loadPanel, _recyclingList); }

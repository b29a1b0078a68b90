#include "Meta/Leaderboard/LocationLeaderboard.h"

#include "Common/Controls/TabController.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Users/MyProfile.h"

void LocationLeaderboard::Created()
{
    LeaderboardHandler::Created();
    _locationTab->OnSelectedItemChanged.Subscribe(Life(), [this](const TabSelected&) {
        if (IsActive()) LoadLeaderboardInternal().Forget();
    });
}

void LocationLeaderboard::OnEnabled()
{
    LeaderboardHandler::OnEnabled();
    _locationTab->Owner().SetActive(true);
}

void LocationLeaderboard::OnDisabled()
{
    LeaderboardHandler::OnDisabled();
    // Only for another tab: when the whole menu is hidden, the page comes back as it was.
    if (_locationTab && !Owner().IsActiveSelf()) _locationTab->Owner().SetActive(false);
}

RequestRecordsDTO LocationLeaderboard::RequestFor(std::string boardId) const
{
    const TabItem* tab = _locationTab->SelectedItem();
    const UserProfile* profile = _profile->Profile();
    if (tab && tab->ItemName != WorldTab && profile && !profile->Location.empty()) boardId += "_" + profile->Location;
    return {.LeaderboardId = std::move(boardId), .Limit = PageSize};
}

void LocationLeaderboard::Fields(FieldList& f)
{
    LeaderboardHandler::Fields(f);
    f.FIELDS(_locationTab);
}

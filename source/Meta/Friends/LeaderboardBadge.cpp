#include "Meta/Friends/LeaderboardBadge.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Storage/StorageTopics.h"

void LeaderboardBadge::Created()
{
    _friendsUpdate->Subscribe(Life(), [this](const DoneFriendsUpdate&) { SetBadgeState(); });
}

// The home page does not wait for the list, and nothing tells of its first read.
Task<> LeaderboardBadge::ShowWhenRead()
{
    SetBadgeState();
    if (co_await _friendList->WaitToBeReady(Life())) SetBadgeState();
}

void LeaderboardBadge::SetBadgeState()
{
    _badgeObj->SetActive(!_friendList->GetAllWithState(FriendStateType::RequestReceived)->empty());
}

void LeaderboardBadge::Fields(FieldList& f) { f.FIELDS(_badgeObj); }

#include "Meta/Friends/LeaderboardBadge.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Storage/StorageTopics.h"

void LeaderboardBadge::Init(FriendList& friendList, Topic<DoneFriendsUpdate>& friendsUpdate)
{
    _friendList = &friendList;
    friendsUpdate.Subscribe(Life(), [this](const DoneFriendsUpdate&) { SetBadgeState(); });
}

void LeaderboardBadge::SetBadgeState()
{
    _badgeObj->SetActive(!_friendList->GetAllWithState(FriendStateType::RequestReceived)->empty());
}

void LeaderboardBadge::Fields(FieldList& f) { f("_badgeObj", _badgeObj); }

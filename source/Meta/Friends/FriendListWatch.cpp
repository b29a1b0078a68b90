#include "Meta/Friends/FriendListWatch.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"

Task<bool> WaitForFriendList(FriendList& friendList, Component& page)
{
    if (friendList.State == OnlineObjectState::Failed)
        Caught(page.Owner().In().Get<IStorageSync>().OnlineGet(friendList)).Forget();
    return friendList.WaitToBeReady(page.Life());
}

// The read that the same message starts has begun by the next frame.
static Task<> TellInNextFrame(Component& page, std::function<void()> changed)
{
    co_await NextFrame(page.Life());
    if (page.IsActive()) changed();
}

void WatchFriendList(Component& page, std::function<void()> changed)
{
    Scope& menu = page.Owner().In();
    menu.Get<Topic<NeedFriendsUpdate>>().Subscribe(page.Life(), [&page, changed](const NeedFriendsUpdate&) {
        if (page.IsActive()) TellInNextFrame(page, changed).Forget();
    });
    menu.Get<Topic<DoneFriendsUpdate>>().Subscribe(page.Life(), [&page, changed](const DoneFriendsUpdate& update) {
        if (update.LocalChange && page.IsActive()) changed();
    });
}

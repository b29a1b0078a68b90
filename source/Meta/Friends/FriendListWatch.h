#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include <functional>

class FriendList;

// Whether the list is there, once it has been read. A read that had failed is tried again.
Task<bool> WaitForFriendList(FriendList& friendList, Component& page);

// Calls the action when the friends change while the page is shown. The list may then still be on its way.
void WatchFriendList(Component& page, std::function<void()> changed);

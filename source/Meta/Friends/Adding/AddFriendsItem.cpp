#include "Meta/Friends/Adding/AddFriendsItem.h"
#include "Common/Menu/DialogFlows.h"

void AddFriendsItem::Created()
{
    OnPress(Owner().Get<Button>(), [this]() -> Task<> { return _addFriendDialog->Create(); });
}

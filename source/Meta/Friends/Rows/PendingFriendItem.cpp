#include "Meta/Friends/Rows/PendingFriendItem.h"
#include "Common/Menu/DialogFlows.h"
#include "Framework/Friends/FriendList.h"

void PendingFriendItem::SetItemData(const Friend& request) { ShowPlayer(request.UserHeader); }

void PendingFriendItem::Created()
{
    FriendItem::Created();
    OnPress(*_btnAccept, [this]() -> Task<> { return GoAfter(Befriend()); });
    OnPress(*_btnReject, [this]() -> Task<> { return GoAfter(Unfriend()); });
}

void PendingFriendItem::Fields(FieldList& f)
{
    FriendItem::Fields(f);
    f.FIELDS(_btnAccept, _btnReject);
}

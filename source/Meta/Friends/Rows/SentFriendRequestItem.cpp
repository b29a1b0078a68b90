#include "Meta/Friends/Rows/SentFriendRequestItem.h"
#include "Common/Menu/DialogFlows.h"
#include "Framework/Friends/FriendList.h"

void SentFriendRequestItem::SetItemData(const Friend& request, std::function<void()> deleteAction)
{
    ShowPlayer(request.UserHeader);
    _deleteAction = std::move(deleteAction);
}

void SentFriendRequestItem::Created()
{
    FriendItem::Created();
    OnPress(*_btnDelete, [this] { return RejectFriendRequest(); });
}

Task<> SentFriendRequestItem::RejectFriendRequest()
{
    const std::function<void()> deleted = _deleteAction;
    if (co_await GoAfter(Unfriend()) && deleted) deleted();
}

void SentFriendRequestItem::Fields(FieldList& f)
{
    FriendItem::Fields(f);
    f.FIELDS(_btnDelete);
}

#include "Meta/Friends/Adding/AddFriendsItem.h"
#include "Common/Menu/DialogFlows.h"

void AddFriendsItem::Init(AddFriendsDialog::Factory& addFriendDialog, LoadingPanel& loading)
{
    _addFriendDialog = &addFriendDialog;
    _loading = &loading;
}

void AddFriendsItem::Created()
{
    OnPress(Owner().Get<Button>(), [this]() -> Task<> { return OpenBlocked(*_loading, *_addFriendDialog); });
}

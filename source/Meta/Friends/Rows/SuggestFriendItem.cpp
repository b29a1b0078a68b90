#include "Meta/Friends/Rows/SuggestFriendItem.h"
#include "Common/Menu/DialogFlows.h"

void SuggestFriendItem::SetItemData(
    const UserHeader& player, std::function<void()> addAction, std::function<void()> dismissAction)
{
    ShowPlayer(player);
    ShowOnly(_btnAccept->Owner());
    _btnReject->Owner().SetActive(bool(dismissAction));
    _addAction = std::move(addAction);
    _dismissAction = std::move(dismissAction);
}

void SuggestFriendItem::Created()
{
    FriendItem::Created();
    OnPress(*_btnAccept, [this] { return AddFriend(); });
    _btnReject->AddListener([this] { _dismissAction(); }, Life());
}

Task<> SuggestFriendItem::AddFriend()
{
    const std::function<void()> added = _addAction;
    if (co_await Befriend() && added) added();
}

void SuggestFriendItem::ShowOnly(const SceneObject& shown)
{
    for (SceneObject* part : {&_btnAccept->Owner(), &*_requestedPanel, &*_addedPanel}) part->SetActive(part == &shown);
}

void SuggestFriendItem::Fields(FieldList& f)
{
    FriendItem::Fields(f);
    f.FIELDS(_btnAccept, _btnReject, _requestedPanel, _addedPanel);
}

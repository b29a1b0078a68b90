#pragma once
#include "Meta/Friends/Rows/FriendItem.h"
#include <functional>

class Button;

// A player who could become a friend: a teammate, or the result of a search.
class SuggestFriendItem : public FriendItem
{
public:
    // Either action may be empty. The first runs once the request has been sent.
    void SetItemData(const UserHeader& player, std::function<void()> addAction, std::function<void()> dismissAction);
    void SwitchToRequestedMode() { ShowOnly(*_requestedPanel); }
    void SwitchToAddedMode() { ShowOnly(*_addedPanel); }

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> AddFriend();
    void ShowOnly(const SceneObject& shown);

    Ref<Button> _btnAccept, _btnReject;
    Ref<SceneObject> _requestedPanel, _addedPanel;
    std::function<void()> _addAction, _dismissAction;
};

#pragma once
#include "Meta/Friends/Rows/FriendItem.h"
#include <functional>

class Button;
struct Friend;

// A request that the player has sent, and may take back.
class SentFriendRequestItem : public FriendItem
{
public:
    void SetItemData(const Friend& request, std::function<void()> deleteAction);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> RejectFriendRequest();

    Ref<Button> _btnDelete;
    std::function<void()> _deleteAction;
};

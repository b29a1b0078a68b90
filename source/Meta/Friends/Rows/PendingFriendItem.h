#pragma once
#include "Meta/Friends/Rows/FriendItem.h"

class Button;
struct Friend;

// A request that the player has received.
class PendingFriendItem : public FriendItem
{
public:
    void SetItemData(const Friend& request);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnAccept, _btnReject;
};

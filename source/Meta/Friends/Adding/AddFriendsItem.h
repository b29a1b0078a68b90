#pragma once
#include "Meta/Friends/Adding/AddFriendsDialog.h"

// Lets the button on the same object open the dialog that finds friends.
class AddFriendsItem : public Component
{
public:
    void Created() override;

private:
    Service<AddFriendsDialog::Factory> _addFriendDialog;
};

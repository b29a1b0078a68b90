#pragma once
#include "Meta/Friends/Adding/AddFriendsDialog.h"

class LoadingPanel;

// Lets the button on the same object open the dialog that finds friends.
class AddFriendsItem : public Component
{
public:
    void Created() override;

private:
    Service<AddFriendsDialog::Factory> _addFriendDialog;
    Service<LoadingPanel> _loading;
};

#pragma once
#include "Meta/Friends/Adding/AddFriendsDialog.h"

class LoadingPanel;

// Lets the button on the same object open the dialog that finds friends.
class AddFriendsItem : public Component
{
public:
    void Init(AddFriendsDialog::Factory& addFriendDialog, LoadingPanel& loading);
    void Created() override;

private:
    AddFriendsDialog::Factory* _addFriendDialog = nullptr;
    LoadingPanel* _loading = nullptr;
};

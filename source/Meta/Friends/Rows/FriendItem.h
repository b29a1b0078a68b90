#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class FriendManager;
class NetworkCaller;
class Rectangle;
class SocialDialogs;
class UserHeader;

// The base of the rows that offer or answer a friendship; a tap offers the profile. Its object also has a PlayerRow and
// a Button.
class FriendItem : public Component
{
public:
    void Created() override;  // an override calls the base version first
    void Fields(FieldList& f) override;

protected:
    void ShowPlayer(const UserHeader& player);

    // For the player who is shown, behind the dialogs of a forced call. They answer whether the server did it.
    Task<bool> Befriend();
    Task<bool> Unfriend();
    Task<bool> GoAfter(Task<bool> answer);  // the row goes once the server has done it

private:
    void OfferProfile();

    Ref<Rectangle> _viewProfileTrans;  // where the pop-up opens
    Service<FriendManager> _friendManager;
    Service<NetworkCaller> _networkCaller;
    Service<SocialDialogs> _socialDialogs;
    std::string _userId;
};

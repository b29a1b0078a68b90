#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"

class FriendList;
struct DoneFriendsUpdate;

// A marker on the way to friend requests that wait for an answer.
class LeaderboardBadge : public Component
{
public:
    void Created() override;
    void Started() override { ShowWhenRead().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> ShowWhenRead();
    void SetBadgeState();

    Ref<SceneObject> _badgeObj;
    Service<FriendList> _friendList;
    Service<Topic<DoneFriendsUpdate>> _friendsUpdate;
};

#pragma once
#include "Engine/Base/Object.h"
#include "Framework/Teams/TeamData.h"
#include <string>

class GiftRules;
class MyProfile;
class MyTeam;
class TeamMember;
struct IOnlineTime;

// Where the player stands with their team, as all its screens ask it. A service of the menu.
class TeamMembership : public Object
{
public:
    TeamMembership(MyTeam& myTeam, MyProfile& myProfile, GiftRules& giftRules, IOnlineTime& onlineTime)
        : _myTeam(myTeam), _myProfile(myProfile), _giftRules(giftRules), _onlineTime(onlineTime)
    {}

    std::string UserId() const;  // empty before the profile is read
    std::string DisplayName() const;
    std::string TeamId() const;  // also of a team that was only asked; empty without one

    const TeamMember* Me() const;  // in the player's own team
    bool IsMember() const;         // accepted: a request to join does not count
    bool HasAskedToJoin(const std::string& teamId) const;
    int GetJoinRequests() const;  // that the player may answer

    int64_t NextGiftRequestTime() const;  // Unix seconds
    bool IsRequestGiftAvailable() const;

private:
    MyTeam& _myTeam;
    MyProfile& _myProfile;
    GiftRules& _giftRules;
    IOnlineTime& _onlineTime;
};

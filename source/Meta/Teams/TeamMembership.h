#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"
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
    Service<MyTeam> _myTeam;
    Service<MyProfile> _myProfile;
    Service<GiftRules> _giftRules;
    Service<IOnlineTime> _onlineTime;
};

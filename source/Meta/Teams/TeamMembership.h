#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Response.h"
#include "Framework/Teams/TeamData.h"
#include <string>

class GiftRules;
class ITeamsApi;
class MyProfile;
class MyTeam;
class TeamMember;
struct IOnlineTime;

// Where the player stands with their team, as all its screens ask it. A service of the menu.
class TeamMembership : public Object
{
public:
    TeamMembership(
        MyTeam& myTeam, MyProfile& myProfile, ITeamsApi& teamsApi, GiftRules& giftRules, IOnlineTime& onlineTime)
        : _myTeam(myTeam), _myProfile(myProfile), _teamsApi(teamsApi), _giftRules(giftRules), _onlineTime(onlineTime)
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

    // Looks at the new team before leaving the old one, which is deleted when the player was alone in it.
    Task<ResponseOf<TeamData>> ChangeTeam(std::string teamId);

private:
    MyTeam& _myTeam;
    MyProfile& _myProfile;
    ITeamsApi& _teamsApi;
    GiftRules& _giftRules;
    IOnlineTime& _onlineTime;
};

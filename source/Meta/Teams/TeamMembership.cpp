#include "Meta/Teams/TeamMembership.h"

#include "Common/Menu/StoredTime.h"
#include "Framework/Exchanges/IExchangeApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include <algorithm>

std::string TeamMembership::UserId() const { return _myProfile->Profile() ? _myProfile->Profile()->Id : ""; }

std::string TeamMembership::DisplayName() const
{
    return _myProfile->Profile() ? _myProfile->Profile()->GetDisplayName() : "";
}

std::string TeamMembership::TeamId() const { return _myTeam->Team ? _myTeam->Team->Id : ""; }

const TeamMember* TeamMembership::Me() const { return _myTeam->Team ? _myTeam->Team->FindMember(UserId()) : nullptr; }

bool TeamMembership::IsMember() const { return _myTeam->JoinedBy(UserId()) != nullptr; }

bool TeamMembership::HasAskedToJoin(const std::string& teamId) const
{
    return Me() && !IsMember() && TeamId() == teamId;
}

int TeamMembership::GetJoinRequests() const
{
    if (!Me() || Me()->Role > TeamRole::CoLeader) return 0;
    return int(std::ranges::count(_myTeam->Team->Members, TeamRole::JoinRequest, &TeamMember::Role));
}

int64_t TeamMembership::NextGiftRequestTime() const
{
    const std::optional<int64_t> last = StoredTime(*_myProfile, IExchangeApi::LastExchangeKey);
    return last ? _onlineTime->EndOfPause(*last + _giftRules->DelayDuration, _giftRules->DelayDuration) : 0;
}

bool TeamMembership::IsRequestGiftAvailable() const
{
    return IsMember() && NextGiftRequestTime() <= _onlineTime->UtcNowOffset();
}

#pragma once
#include "Framework/Teams/TeamData.h"
#include "Server/Calls/Call.h"

namespace Server
{
// A player in the middle of the game, for tours and developers: assets/server/samples/accounts/NAME.json.
struct SampleAccount
{
    std::string Name, Avatar;
    OrderedMap<std::string, int32_t> Wallet;    // amounts; others stay as a beginner has them
    OrderedMap<std::string, int32_t> HoursAgo;  // counters of the wallet that hold an hour
    OrderedMap<std::string, int32_t> Events;    // joined, with so many levels done
    OrderedMap<std::string, Json> Documents;
    OrderedMap<std::string, std::string> Tests, Links;  // group by test; outside account by provider

    std::string Team;  // the name of one of the sample world
    std::string Role;  // "Leader", "CoLeader", "Member" or "JoinRequest"
    int32_t Friends = 0, RequestsReceived = 0, RequestsSent = 0, GiftLives = 0;
    int32_t TeamChestScore = 0;  // in its latest period
    OrderedMap<std::string, int32_t>
        EndedRanks;  // unclaimed: "Level", "League", "TeamChest", "TeamBattle" (the team's)

    // For the device, which the server knows nothing of. A number is stored as one; "now" is the time as text.
    OrderedMap<std::string, Json> Preferences;

    static std::shared_ptr<const SampleAccount> Read(const Assets& assets, const std::string& name);
    void ApplyTo(Call call) const;  // its caller
    void Fields(FieldList& f);
};
}  // namespace Server

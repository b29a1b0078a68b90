#pragma once
#include "Server/Samples/ComputerPlayers.h"
#include "Server/Samples/SampleAccount.h"

namespace Server
{
struct SampleMessage
{
    // The place of its sender in the team, 0 for the leader; -1 and -2 are players who are no longer in it.
    int32_t By = 0;
    std::string Text, EditedTo;
    bool IsRemoved = false;
    std::optional<int32_t> Sticker, Kicks;
    bool Joins = false, Leaves = false, BuysPass = false;
    void Fields(FieldList& f);
};

struct SampleTeam
{
    std::string Name, Description, Logo;
    int32_t Size = 0, RequiredLevel = 0, JoinRequests = 0;
    bool IsClosed = false;
    std::vector<int32_t> LifeRequests;  // how many lives each has got
    std::vector<SampleMessage> Chat;
    void Fields(FieldList& f);
};

// What a new database holds, so that one person alone has company: assets/server/samples/world.json.
struct SampleWorld
{
    uint64_t Seed = 0;
    ComputerPlayers::Phrases Names, StockPhrases;
    std::vector<std::string> Locations, Avatars;
    int32_t Champions = 0, Beginners = 0, PassHolders = 0;
    int32_t TeamLevel = 0;  // from which players are in teams; beginners are below it
    std::vector<SampleTeam> Teams;
    SampleAccount LinkedAccount;  // a person's, so that signing in can lead to a switch of accounts

    static std::unique_ptr<const SampleWorld> Read(const Assets& assets);
    void Create(Call& call) const;
    void Fields(FieldList& f);
};
}  // namespace Server

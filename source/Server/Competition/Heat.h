#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/Tournament/Leaderboard.h"
#include "Server/Calls/Call.h"
#include "Server/Competition/Calendar.h"

namespace Server
{
struct Standing
{
    PlayerId Player = 0;
    int32_t Score = 0;
};

// Some players who compete with each other in one period of one tournament. All four tournaments are made of these.
// The score of a computer player is a function of the clock, so nothing has to run while a period goes by.
struct Heat
{
    int64_t Id = 0;
    Tournament Kind = Tournament::Level;
    Period Time;
    TeamId Team = 0;       // in the tournaments of teams, whose members these are
    int64_t Division = 0;  // the segment of levels; the row of chest scores; which teams meet in a battle

    static std::optional<Heat> Find(Call& call, int64_t id);
    static std::optional<Heat> Unclaimed(Call& call, Tournament kind);  // the caller's oldest that has begun
    static std::optional<Heat> OfTeam(Call& call, Tournament kind, Period time, TeamId team);
    // With the computer players of the team, if there is one.
    static Heat Create(Call& call, Tournament kind, Period time, TeamId team, int64_t division);
    // The caller's heat of that period. It is the one of the division that has room for a person, else a new one,
    // whose other places go to computer players until people come for them.
    static Heat Enter(Call& call, Tournament kind, Period time, int64_t division, int32_t places, int32_t leastLevel);

    void AddScore(Call& call, int32_t score) const;     // of the caller
    std::vector<Standing> Standings(Call& call) const;  // the best first; of equals, who was there first
    std::vector<Standing> Scorers(Call& call) const;    // without those who have no score
    int32_t Total(Call& call) const;
    int32_t RankOfCaller(Call& call) const;  // 0 without a score
    bool IncludesCaller(Call& call) const;   // in the tournaments of teams: not who joined after the end

    // A period pays once, also to a player who went from team to team in it.
    int64_t ClaimTime(Call& call) const;  // 0 when the caller has not claimed
    bool MarkClaimed(Call& call) const;   // false when it was before; refuses while the period runs
};

LeaderboardRecordsDTO PageOf(Call& call, const std::vector<Standing>& standings);
std::vector<BankItem> PrizeOf(const std::vector<BankItemList>& prizes, int32_t rank);  // none beyond the list
}  // namespace Server

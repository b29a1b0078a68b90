/*
 * Keeps heats and their scores in two tables and works out standings, ranks and claims from the
 * rows. Enter and Create make a heat with computer players seated, AddScore writes the caller's
 * row, and Standings computes scores as of the time of the call. Scorers, Total and RankOfCaller
 * build on Standings, so they change with the clock although no row does. MarkClaimed closes the
 * period for the caller in all their heats of it.
 */
#include "Server/Competition/Heat.h"
#include "Server/Player/Players.h"
#include "Server/Social/Members.h"
#include <algorithm>

namespace Server
{
// The most that a computer player scores in a period: with ten wins a person passes enough of them for a prize.
static int32_t BestComputerScore(Tournament kind)
{
    // SeatComputerPlayer takes this as a modulus and starts the score at 1, so 16 means a gain of
    // at most 15 and a final score of at most 16.
    return kind == Tournament::Level ? 16 : kind == Tournament::League ? 12 : 11;
}

static void SeatComputerPlayer(Call& call, const Heat& heat, PlayerId player)
{
    auto gain = int64_t(Scramble(heat.Time.End + int(heat.Kind), player) % BestComputerScore(heat.Kind));
    call.Db.Run("INSERT INTO scores (heat, player, score, gain) VALUES (?1, ?2, 1, ?3)", heat.Id, player, gain);
}

static void FillWithComputerPlayers(Call& call, const Heat& heat, int32_t count, int32_t leastLevel)
{
    auto nearest = call.Db.Numbers("SELECT id FROM computer_players JOIN players ON id = player"
                                   " WHERE competes AND level >= ?1 ORDER BY abs(level - ?2), id LIMIT ?3",
        leastLevel, Players::LevelOf(call, call.Player), count);
    for (PlayerId player : nearest) SeatComputerPlayer(call, heat, player);
}

static void FreeOnePlace(Call& call, const Heat& heat, int32_t places)
{
    if (call.Db.Number("SELECT count(*) FROM scores WHERE heat = ?1", heat.Id) < places) return;
    // The subquery serves as a single value, so its first row counts: the computer player with the
    // smallest gain. Enter comes here only while people hold fewer than all places, so a full heat
    // has one to remove.
    call.Db.Run("DELETE FROM scores WHERE heat = ?1 AND player ="
                " (SELECT player FROM scores JOIN computer_players USING (player) WHERE heat = ?1 ORDER BY gain)",
        heat.Id);
}

std::optional<Heat> Heat::Find(Call& call, int64_t id)
{
    Rows row = call.Db.Query("SELECT kind, starts, ends, team, division FROM heats WHERE id = ?1", id);
    if (!row.Next()) return std::nullopt;
    return Heat{id, Tournament(row.Int(0)), {row.Number(1), row.Number(2)}, row.Number(3), row.Number(4)};
}

std::optional<Heat> Heat::Unclaimed(Call& call, Tournament kind)
{
    // The heat found may still be running, so callers that need an ended one check its time.
    return Find(call, call.Db.Number("SELECT id FROM scores CROSS JOIN heats ON id = heat"
                                     " WHERE player = ?1 AND kind = ?2 AND starts <= ?3 AND NOT claimed ORDER BY ends",
                          call.Player, kind, call.Now));
}

std::optional<Heat> Heat::OfTeam(Call& call, Tournament kind, Period time, TeamId team)
{
    return Find(
        call, call.Db.Number("SELECT id FROM heats WHERE kind = ?1 AND ends = ?2 AND team = ?3", kind, time.End, team));
}

Heat Heat::Create(Call& call, Tournament kind, Period time, TeamId team, int64_t division)
{
    int64_t id = call.Db.Insert("INSERT INTO heats (kind, starts, ends, team, division) VALUES (?1, ?2, ?3, ?4, ?5)",
        kind, time.Start, time.End, team, division);
    Heat heat{id, kind, time, team, division};
    auto members = call.Db.Numbers(
        "SELECT player FROM members JOIN computer_players USING (player) WHERE team = ?1 AND role < 3 AND competes",
        team);
    for (PlayerId player : members) SeatComputerPlayer(call, heat, player);
    return heat;
}

Heat Heat::Enter(Call& call, Tournament kind, Period time, int64_t division, int32_t places, int32_t leastLevel)
{
    auto own = Find(
        call, call.Db.Number(
                  "SELECT id FROM scores CROSS JOIN heats ON id = heat WHERE player = ?1 AND kind = ?2 AND ends = ?3",
                  call.Player, kind, time.End));
    if (own) return *own;

    auto heat = Find(call, call.Db.Number("SELECT max(id) FROM heats WHERE kind = ?1 AND ends = ?2 AND division = ?3",
                               kind, time.End, division));
    auto people = [&] {
        return call.Db.Number(
            "SELECT count(*) FROM scores WHERE heat = ?1 AND player NOT IN (SELECT player FROM computer_players)",
            heat->Id);
    };
    if (heat && people() < places) FreeOnePlace(call, *heat, places);
    else
    {
        heat = Create(call, kind, time, 0, division);
        // One place is kept for the caller. SQLite takes a negative LIMIT as no limit, so without
        // the max, 0 places would seat every computer player that qualifies.
        FillWithComputerPlayers(call, *heat, std::max(places - 1, 0), leastLevel);
    }
    heat->AddScore(call, 0);
    return *heat;
}

void Heat::AddScore(Call& call, int32_t score) const
{
    // Adding 0 to an existing row changes nothing, not even the time in scored, so Enter and
    // MarkClaimed use it just to make sure of a row. Adding 3 to 5 gives 8 and moves scored to
    // now, behind equals who got there earlier.
    call.Db.Run("INSERT INTO scores (heat, player, score, scored) VALUES (?1, ?2, ?3, ?4)"
                " ON CONFLICT DO UPDATE SET score = score + ?3, scored = ?4 WHERE ?3 > 0",
        Id, call.Player, score, call.Now);
}

std::vector<Standing> Heat::Standings(Call& call) const
{
    int64_t length = std::max<int64_t>(1, Time.End - Time.Start);
    // Clamped, so that computer players gain nothing before the start and no more after the end.
    // The division rounds down: a score of 1 with a gain of 10, after a quarter of the period,
    // gives 1 + 2 = 3.
    int64_t passed = std::clamp<int64_t>(call.Now - Time.Start, 0, length);
    std::vector<Standing> standings;
    Rows rows = call.Db.Query("SELECT player, score + gain * ?2 / ?3 AS now FROM scores WHERE heat = ?1"
                              " ORDER BY now DESC, scored, player",
        Id, passed, length);
    while (rows.Next()) standings.push_back({rows.Number(0), rows.Int(1)});
    return standings;
}

std::vector<Standing> Heat::Scorers(Call& call) const
{
    auto standings = Standings(call);
    std::erase_if(standings, [](const Standing& standing) { return standing.Score < 1; });
    return standings;
}

int32_t Heat::Total(Call& call) const
{
    int32_t total = 0;
    for (const Standing& standing : Standings(call)) total = AddCapped(total, standing.Score);
    return total;
}

int32_t Heat::RankOfCaller(Call& call) const
{
    auto scorers = Scorers(call);
    auto own = std::ranges::find(scorers, call.Player, &Standing::Player);
    return own == scorers.end() ? 0 : int32_t(own - scorers.begin()) + 1;
}

bool Heat::IncludesCaller(Call& call) const
{
    // Who joined after the end still counts if they scored or opened a chest in this very heat, as
    // one who left and came back may have.
    return !Members::HasJoinedSince(call, Time.End) ||
           call.Db.Number(
               "SELECT score > 0 OR chests > 0 FROM scores WHERE heat = ?1 AND player = ?2", Id, call.Player);
}

int64_t Heat::ClaimTime(Call& call) const
{
    return call.Db.Number(
        "SELECT max(claimed) FROM scores CROSS JOIN heats ON id = heat WHERE player = ?1 AND kind = ?2 AND ends = ?3",
        call.Player, Kind, Time.End);
}

bool Heat::MarkClaimed(Call& call) const
{
    if (!Time.HasEnded(call.Now)) throw Refusal::Conflict("the tournament is still running", "FaultTournamentRuns");
    // Also after an earlier claim: the caller may have entered another team's heat of this period since.
    const int64_t earlier = ClaimTime(call);
    // Makes a row for a caller who has none, so that the update below has one to mark. The earlier
    // claim must be read before that update, which would otherwise make every claim look repeated.
    if (!earlier) AddScore(call, 0);
    call.Db.Run("UPDATE scores SET claimed = ?4 WHERE player = ?1"
                " AND EXISTS (SELECT 1 FROM heats WHERE id = heat AND kind = ?2 AND ends = ?3)",
        call.Player, Kind, Time.End, earlier ? earlier : call.Now);
    return !earlier;
}

LeaderboardRecordsDTO PageOf(Call& call, const std::vector<Standing>& standings)
{
    LeaderboardRecordsDTO page;
    auto& records = page.Records.emplace();
    for (const Standing& standing : standings)
        records.push_back({Players::HeaderOf(call, standing.Player), int32_t(records.size()) + 1, standing.Score});
    return page;
}

std::vector<BankItem> PrizeOf(const std::vector<BankItemList>& prizes, int32_t rank)
{
    // Rank 3 reads prizes[2]; rank 0, which stands for no score, gets nothing.
    return rank >= 1 && rank <= std::ssize(prizes) ? prizes[rank - 1].Items : std::vector<BankItem>();
}
}  // namespace Server

/*
 * Answers the ranking pages of players and teams, and registers further leaderboards, which stay
 * empty. Window turns the request into a location, an offset and a limit, or refuses it. Each
 * query then fetches the ids in ranking order, one more than the page holds, and Window::Answer
 * cuts that extra one off, numbers the rest and sets the cursors.
 */
#include "Server/Competition/Rankings.h"
#include "Engine/Base/ParseNumber.h"
#include "Server/Player/Players.h"
#include "Server/Social/Members.h"
#include <algorithm>

namespace Server::Rankings
{
constexpr int64_t LongestPage = 100, DeepestRank = 10'000, MostOwners = 200, MostBoardsOfOnePlayer = 10;

// Which part of which ranking is asked for. A cursor is the number of rows before the page.
struct Window
{
    std::string Location;  // empty: the world
    int64_t Offset = 0, Limit = 0;

    Window(Call& call, const RequestRecordsDTO& request, std::string_view board)
    {
        std::string id = request.LeaderboardId.value_or(""), cursor = request.Cursor.value_or("");
        // A cursor that is no number becomes -1 and is refused below, together with negative ones
        // and those beyond DeepestRank. No cursor means the first page.
        Offset = cursor.empty() ? 0 : ParseNumber(cursor).value_or(-1);
        if (Offset < 0 || Offset > DeepestRank) throw Refusal::BadInput("the cursor is none of this server's");
        Limit = request.Limit > 0 ? std::min<int64_t>(request.Limit, LongestPage) : LongestPage;

        // With a board named "Top", "Top_X" gives the location "X" and plain "Top" the world. A
        // registered board gets a limit of 0, which Answer turns into an empty page instead of a
        // refusal.
        if (id.starts_with(std::string(board) + "_")) Location = id.substr(board.size() + 1);
        else if (call.Db.Number("SELECT 1 FROM leaderboards WHERE name = ?1", id)) Limit = 0;  // nothing scores there
        else if (id != board) throw Refusal::NotFound("there is no such leaderboard");
    }

    // The rows come with one more than the page holds, which tells whether there is a next page.
    template <class Page> std::string Answer(std::vector<int64_t> rows, auto&& recordOf) const
    {
        Page page;
        if (Offset > 0) page.PreviousCursor = std::to_string(std::max<int64_t>(0, Offset - Limit));
        // Offset 200 and limit 100 with 101 rows give the next cursor 300; with 100 rows there is
        // none. The queries still fetch one row at a limit of 0, so the limit is tested too, or an
        // empty board would offer a next page.
        if (Limit && std::ssize(rows) > Limit && Offset + Limit <= DeepestRank)
            page.NextCursor = std::to_string(Offset + Limit);
        rows.resize(std::min(rows.size(), size_t(Limit)));
        auto& records = page.Records.emplace();
        // The rank is computed before the record is added, so the first one after offset 200 gets
        // 201.
        for (int64_t row : rows) records.push_back(recordOf(row, int32_t(Offset + records.size() + 1)));
        return ToJson(page);
    }
};

static std::string PageOfPlayers(Call& call, const Window& window, std::vector<PlayerId> players)
{
    return window.Answer<LeaderboardRecordsDTO>(std::move(players), [&](PlayerId player, int32_t rank) {
        Rows row = call.Db.Query("SELECT level + 1, crowns FROM players WHERE id = ?1", player);
        row.Next();
        return LeaderboardRecord{Players::HeaderOf(call, player), rank, row.Int(0), row.Int(1)};
    });
}

std::string OfPlayers(Call& call)
{
    Window window(call, call.Read<RequestRecordsDTO>(), PlayersBoardId);
    // The id comes last in the order to settle ties. Without it, players equal in level and crowns
    // could change places between two queries and show up on two pages or on none.
    return PageOfPlayers(call, window,
        window.Location.empty()
            ? call.Db.Numbers("SELECT id FROM players ORDER BY level DESC, crowns DESC, id LIMIT ?1 + 1 OFFSET ?2",
                  window.Limit, window.Offset)
            : call.Db.Numbers("SELECT id FROM players WHERE location = ?3"
                              " ORDER BY level DESC, crowns DESC, id LIMIT ?1 + 1 OFFSET ?2",
                  window.Limit, window.Offset, window.Location));
}

std::string OfChosenPlayers(Call& call)
{
    auto request = call.Read<RequestRecordsDTO>();
    Window window(call, request, PlayersBoardId);
    auto owners = request.OwnersId.value_or(std::vector<std::string>());
    if (std::ssize(owners) > MostOwners) throw Refusal::BadInput(Format("at most {0} owners", MostOwners));
    std::vector<PlayerId> chosen;
    for (const std::string& owner : owners) chosen.push_back(Ids::Player.Parse(owner));
    // Set after the window is built, since its constructor cuts the limit to LongestPage. A limit
    // of 0 stays, so that a registered board remains empty here too.
    if (window.Limit) window.Limit = MostOwners;  // a full list of friends and the player are more than a page
    return PageOfPlayers(call, window,
        call.Db.Numbers("SELECT id FROM players WHERE id IN (SELECT value FROM json_each(?3))"
                        " ORDER BY level DESC, crowns DESC, id LIMIT ?1 + 1 OFFSET ?2",
            window.Limit, window.Offset, ToJson(chosen)));
}

TeamLeaderboardRecord TeamRow(Call& call, TeamId team, int32_t rank)
{
    Rows row = call.Db.Query("SELECT name, logo, size, score FROM teams WHERE id = ?1", team);
    row.Next();
    return {
        Ids::Team(team), row.Text(0), row.Text(1), Format("{0}/{1}", row.Int(2), Members::Places), rank, row.Int(3)};
}

std::string OfTeams(Call& call)
{
    Window window(call, call.Read<RequestRecordsDTO>(), TeamsBoardId);
    auto teams =
        window.Location.empty()
            ? call.Db.Numbers(
                  "SELECT id FROM teams ORDER BY score DESC, id LIMIT ?1 + 1 OFFSET ?2", window.Limit, window.Offset)
            : call.Db.Numbers("SELECT id FROM teams WHERE location = ?3 ORDER BY score DESC, id LIMIT ?1 + 1 OFFSET ?2",
                  window.Limit, window.Offset, window.Location);
    return window.Answer<TeamLeaderboardRecordsDTO>(
        std::move(teams), [&](TeamId team, int32_t rank) { return TeamRow(call, team, rank); });
}

std::string Create(Call& call)
{
    std::string id = call.Read<CreateLeaderboardDTO>().Id.value_or("");
    LimitLength(id, 64, "the id");
    if (id.empty()) throw Refusal::BadInput("a leaderboard needs an id");
    // The prefix also covers the boards of locations, so no registered name can be mistaken for
    // one in Window.
    if (id.starts_with(PlayersBoardId) || id.starts_with(TeamsBoardId)) return {};  // these are always there
    if (call.Db.Number("SELECT count(*) FROM leaderboards WHERE creator = ?1", call.Player) >= MostBoardsOfOnePlayer)
        throw Refusal::Conflict("the caller has created too many leaderboards");
    // A name that is taken keeps its first creator, and the call still succeeds.
    call.Db.Run("INSERT OR IGNORE INTO leaderboards VALUES (?1, ?2)", id, call.Player);
    return {};
}
}  // namespace Server::Rankings

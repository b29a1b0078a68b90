#include "Server/Network/Benchmark.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Tournament/Leaderboard.h"
#include "Server/GameServer.h"
#include "Server/Network/LoopbackClient.h"
#include "Server/Network/ServingThread.h"
#include <algorithm>
#include <deque>
#include <ostream>

namespace Server
{
namespace
{
using Stopwatch = std::chrono::steady_clock;
using Milliseconds = std::chrono::duration<double, std::milli>;
constexpr int CallingPlayers = 100, RankedPlayers = 100'000, RankingPages = 200;
constexpr auto LoadTime = std::chrono::seconds(4);

class BenchPlayer
{
public:
    BenchPlayer(int port, const std::string& serverKey, int number) : _connection(port)
    {
        WebRequest request;
        request.Method = "POST";
        request.Address = "/session/device";
        request.Body = ToJson(SignInRequest{.Id = Format("benchmark-{0}", number), .Create = true});
        request.SetHeader(Protocol::ServerKeyHeader, serverKey);
        _connection.Send(request);
        _token = FromJson<SignInAnswer>(Receive()).Token;
    }

    void Call(const std::string& procedure, const std::string& payload, bool isQueued)
    {
        WebRequest request;
        request.Method = "POST";
        request.Address = "/call/" + procedure;
        request.Body = ToJson(RpcBody{payload});
        request.SetHeader(Protocol::AuthorizationHeader, std::string(Protocol::BearerPrefix) + _token);
        if (isQueued) request.SetHeader(Protocol::RequestIdHeader, std::to_string(++_requests));
        _sent = Stopwatch::now();
        _connection.Send(request);
    }

    double AwaitAnswer()  // milliseconds since the call
    {
        Receive();
        return Milliseconds(Stopwatch::now() - _sent).count();
    }

private:
    std::string Receive()
    {
        WebAnswer answer = _connection.Receive();
        if (!answer.Ok()) throw std::runtime_error("A call of the benchmark has failed: " + answer.Text.value_or(""));
        return *answer.Text;
    }

    LoopbackClient _connection;
    std::string _token;
    int64_t _requests = 0;
    Stopwatch::time_point _sent;
};

double Percentile(std::vector<double> values, size_t percent)
{
    std::ranges::sort(values);
    return values[values.size() * percent / 100];
}

// Every player has one call under way at all times. Each changes the wallet and is remembered as a queued request.
void MeasureWalletCalls(std::deque<BenchPlayer>& players, std::ostream& out)
{
    const std::string coins = ToJson(BankItemsDTO({BankId::Coin, 10}, ReasonMeta("benchmark")));
    std::vector<double> times;
    const auto begun = Stopwatch::now();
    for (BenchPlayer& player : players) player.Call("generic_source", coins, true);
    for (bool goesOn = true, sinks = true; goesOn; sinks = !sinks)
    {
        goesOn = Stopwatch::now() - begun < LoadTime;
        for (BenchPlayer& player : players)
        {
            times.push_back(player.AwaitAnswer());
            if (goesOn) player.Call(sinks ? "generic_sink" : "generic_source", coins, true);
        }
    }
    double seconds = Milliseconds(Stopwatch::now() - begun).count() / 1000;
    out << Format("calls_per_second: {0:0}\n", double(times.size()) / seconds);
    out << Format("call_ms_p99: {0:0.0}\n", Percentile(times, 99));
}

void MeasureRanking(BenchPlayer& player, std::ostream& out)
{
    const std::string best = ToJson(RequestRecordsDTO{.LeaderboardId = "Level_Leaderboard", .Limit = 100});
    std::vector<double> times;
    for (int page = 0; page < RankingPages; ++page)
    {
        player.Call("leaderboard_players", best, false);
        times.push_back(player.AwaitAnswer());
    }
    out << Format("ranking_page_ms: {0:0.00}\n", Percentile(times, 50));
}

void AddRankedPlayers(Call& call)
{
    call.Db.Run("WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < ?1)"
                " INSERT INTO players (username, display_name, avatar, location, joined, level, crowns)"
                " SELECT 'ranked' || n, 'Player ' || n, ?3, 'IR', ?2, n * 7919 % 61, n * 104729 % 97 FROM numbers",
        RankedPlayers, call.Now, AvatarData{.Avatar = "Avatar1"}.ToString());
}
}  // namespace

void RunBenchmark(const Assets& assets, std::ostream& out)
{
    TemporaryFolder folder;
    auto settings = ServerSettings::Read(assets);
    settings.File = folder.Path() / "server.db";
    settings.NewAccountsPerHour = settings.NewAccountsPerNetwork = 2 * RankedPlayers;
    GameServer game(assets, settings);
    game.Act(0, UnixSeconds(Clock().Utc()), AddRankedPlayers);

    HttpServer http(game, {});
    const int port = http.Port();
    const ServingThread serving(http);
    std::deque<BenchPlayer> players;
    for (int number = 0; number < CallingPlayers; ++number) players.emplace_back(port, settings.Key, number);
    MeasureWalletCalls(players, out);
    MeasureRanking(players.front(), out);
}
}  // namespace Server

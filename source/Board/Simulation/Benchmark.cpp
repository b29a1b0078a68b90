/*
 * Plays hinted swaps on simulated games and reports speed, snapshot time, memory per move and the
 * gain from threads. A runner owns a level, a game and a random source; its swap loop asks for
 * hints, performs one and adds up the cost of those that used a move. The main figures come from
 * one warmed-up runner, the thread figures from fresh runners.
 */
#include "Board/Simulation/Benchmark.h"
#include "Board/Simulation/SimulatedGame.h"
#include <chrono>
#include <thread>

namespace Core
{
namespace
{
using Clock = std::chrono::steady_clock;

// Wall time: reading the thread's own CPU time is a system call, which would slow the next move.
double Seconds() { return std::chrono::duration<double>(Clock::now().time_since_epoch()).count(); }

struct Cost
{
    int Swaps = 0;
    double Spent = 0;  // within requests; looking for moves is the player's business
    size_t Allocations = 0, TreeBytes = 0;
};

LevelData EndlessLevel()
{
    LevelData level;
    // About a billion moves, far beyond the 55,000 swaps that the longest-used runner counts, and
    // still within an int.
    level.SetMoveCount(1 << 30);
    level.Goals = {{.Id = PieceId::Blue, .Incremental = true}};
    return level;
}

class Runner
{
public:
    Runner(const BoardAssets& assets, int seed) : Game(_level, assets, seed), _random(seed) {}

    Cost Swap(int count, const std::function<size_t()>& allocations)
    {
        Cost cost;
        GridController& board = Game.Model.Controller;
        while (cost.Swaps < count)
        {
            _hints.clear();
            board.GetHint(_hints);
            if (_hints.empty())
            {
                // Without a hint no swap can be chosen, so the power is used instead, outside the
                // measured cost.
                Game.Do({.What = Command::Kind::Power, .From = {4, 4}});
                continue;
            }
            const HintCoordinate& hint = _hints[size_t(_random.Next(int(_hints.size())))];
            Vector2Int to = hint.Type == HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front();
            int moves = board.GetRemainingMoves();
            // The counter is read before the clock starts and again after it stops, so the
            // callback's own time stays out of the result.
            size_t allocated = allocations();
            double start = Seconds();
            GridResult result = board.Swap(hint.PieceToMove, to, {});
            double seconds = Seconds() - start;
            // An unchanged move count means the swap used no move; it is left out and the loop
            // tries again.
            if (result.RemainingMoves == moves) continue;
            cost.Spent += seconds;
            cost.Allocations += allocations() - allocated;
            cost.TreeBytes += Game.Model.Grid.Changes().Used();
            ++cost.Swaps;
        }
        return cost;
    }

    double SnapshotNanoseconds()
    {
        constexpr int count = 100'000;
        double start = Seconds();
        for (int i = 0; i < count; ++i) Game.Model.Grid.Clone();
        return (Seconds() - start) * 1e9 / count;
    }

private:
    // Must stay declared before Game, which is built from it: members are initialised in order of
    // declaration.
    LevelData _level = EndlessLevel();

public:
    SimulatedGame Game;

private:
    Random _random;
    std::vector<HintCoordinate> _hints;
};

double SwapsPerSecondOn(int threads, const BoardAssets& assets)
{
    constexpr int count = 10'000;
    std::vector<std::thread> workers;
    auto start = Clock::now();
    // Each thread builds its own runner with its own seed and shares only the assets. Building is
    // part of the timed span, and the callback is a stub returning 0.
    for (int i = 0; i < threads; ++i)
        workers.emplace_back([&assets, i] { Runner(assets, i + 1).Swap(count, [] { return size_t(0); }); });
    for (std::thread& worker : workers) worker.join();
    return threads * count / std::chrono::duration<double>(Clock::now() - start).count();
}
}  // namespace

std::vector<Measure> RunBenchmark(const BoardAssets& assets, const std::function<size_t()>& allocations)
{
    Runner runner(assets, 1);
    runner.Swap(5'000, allocations);  // until every buffer has its size
    Cost cost = runner.Swap(50'000, allocations);
    // A speedup of 8 would be perfect scaling, and 1 no gain over a single thread.
    return {{"swaps_per_second", cost.Swaps / cost.Spent}, {"snapshot_ns", runner.SnapshotNanoseconds()},
        {"bytes_per_tree", double(cost.TreeBytes) / cost.Swaps},
        {"allocations_per_move", double(cost.Allocations) / cost.Swaps},
        {"speedup_8_threads", SwapsPerSecondOn(8, assets) / SwapsPerSecondOn(1, assets)}};
}
}  // namespace Core

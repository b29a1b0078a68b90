/*
 * Searches upwards from a first seed for those whose board starts with a possible move and whose
 * game the hint player wins. The quick look at the board comes first, so a whole game is played
 * only for seeds that pass it.
 */
#include "Board/Simulation/TrustedSeeds.h"
#include "Board/Rules/GridOrganizer.h"
#include "Board/Simulation/Player.h"

namespace Core
{
static bool BeginsWithMove(const LevelData& level, const BoardAssets& assets, int seed)
{
    Topic<OnRandomSeedUpdated> seeded;
    InstanceNumbers numbers;
    IProgressionData record;
    LevelModel board(level, assets, seed, seeded, numbers, record);
    board.Grid.BeginRequest();
    GridOrganizer::GenerateGrid(level, board.Grid, board.Analyzer);
    // Asked while the request is still open, on the board exactly as generated.
    const bool hasMove = !board.Analyzer.IsGridLocked(board.Grid);
    board.Grid.EndRequest();
    return hasMove;
}

std::vector<int> FindTrustedSeeds(const LevelData& level, const BoardAssets& assets, int first, int count)
{
    constexpr int MostTriesForOne = 1000;
    LevelData free = level;  // of the seeds that it has already
    free.HighRisk = false;
    std::vector<int> seeds;
    // Gives up after 1000 tries per wanted seed: for 5 seeds, at most the 5000 from first on.
    for (int i = 0; i < count * MostTriesForOne && int(seeds.size()) < count; ++i)
        if (const int seed = first + i;
            BeginsWithMove(free, assets, seed) && PlayLevel(free, assets, seed, Player::Style::Hint).IsWon)
            seeds.push_back(seed);
    return seeds;
}
}  // namespace Core

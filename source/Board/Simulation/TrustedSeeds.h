#pragma once
#include "Board/Pieces/BoardAssets.h"

namespace Core
{
// Seeds, from the first one on, that give the level a good start: a board with a move, and a game that hints win.
// Fewer than asked for when they are too rare.
std::vector<int> FindTrustedSeeds(const LevelData& level, const BoardAssets& assets, int first, int count);
}  // namespace Core

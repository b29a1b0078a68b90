#pragma once
#include <array>
#include <cstdint>
#include <vector>

class Random;

enum class TowerCell : uint8_t { Empty, Platform, Cloud, Trap };

// One row of the tower of steps.
struct TowerRow
{
    static constexpr int Columns = 4, StartColumn = 1;

    std::array<TowerCell, Columns> Cells{};
    int Way = 0;  // the column of the step that leads on to the top
};

// From the bottom up. Hops from each row's Way to the next one's always land; other steps may be dead ends.
std::vector<TowerRow> DrawTower(int rowCount, Random& random);

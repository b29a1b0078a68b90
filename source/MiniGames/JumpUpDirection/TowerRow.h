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
    int From = StartColumn;  // the column of the row below through which the way to the top leads
};

// From the bottom up. Hops from each row's From to the next one's always land; other steps may be dead ends.
std::vector<TowerRow> DrawTower(int rowCount, Random& random);

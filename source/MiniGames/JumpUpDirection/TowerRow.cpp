#include "MiniGames/JumpUpDirection/TowerRow.h"
#include "Engine/Data/Random.h"
#include <cstdlib>
#include <optional>

static TowerCell DrawStep(Random& random) { return random.Chance(0.5f) ? TowerCell::Cloud : TowerCell::Platform; }

static int DrawNeighbour(int column, Random& random)
{
    if (column == 0) return 1;
    if (column == TowerRow::Columns - 1) return column - 1;
    return random.Chance(0.5f) ? column + 1 : column - 1;
}

// Never right above the way's last step. Giving up after a few draws leaves some rows emptier than others.
static std::optional<int> DrawFreeColumn(const TowerRow& row, int from, Random& random)
{
    constexpr int Draws = 4;
    for (int draw = 0; draw < Draws; ++draw)
    {
        const int column = random.Next(0, TowerRow::Columns);
        if (column != from && row.Cells[size_t(column)] == TowerCell::Empty) return column;
    }
    return {};
}

std::vector<TowerRow> DrawTower(int rowCount, Random& random)
{
    std::vector<TowerRow> rows(static_cast<size_t>(rowCount));
    int from = TowerRow::StartColumn;
    for (TowerRow& row : rows)
    {
        const int next = DrawNeighbour(from, random);
        row.Cells[size_t(next)] = DrawStep(random);
        std::vector<int> possiblePlace{next};

        if (const auto trap = DrawFreeColumn(row, from, random)) row.Cells[size_t(*trap)] = TowerCell::Trap;
        if (const auto extra = DrawFreeColumn(row, from, random))
        {
            row.Cells[size_t(*extra)] = DrawStep(random);
            if (std::abs(*extra - from) == 1) possiblePlace.push_back(*extra);
        }
        from = row.Way = random.Pick(possiblePlace);
    }
    return rows;
}

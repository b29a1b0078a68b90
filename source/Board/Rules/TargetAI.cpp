/*
 * Picks a propeller's target by giving points to cells that hold pieces of the open goals, keeping
 * the places tied for the best score and drawing one of them. A single propeller takes goals one
 * at a time in shuffled order, a bomb sums the points around each centre, and rockets compare
 * whole rows or columns. When nothing scores, the choice falls back to random draws. The goal,
 * score and candidate lists are members that each request overwrites, so requests on one object
 * must not overlap.
 */
#include "Board/Rules/TargetAI.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Level/GoalTracker.h"
#include <algorithm>

namespace Core
{
namespace
{
constexpr int GoalPieceValue = 2;
constexpr int BombReach = 2;
constexpr int DrawsInLine = 3;
constexpr int MoreRandomDraws = 10;

bool HoldsBird(const Cell& cell)
{
    const PieceData* middle = cell.Middle();
    return middle && middle->Id == PieceId::Bird;
}

// A goal piece that has been hurt already is worth finishing.
int WearOf(const PieceData& piece)
{
    return piece.HasHealth && piece.Health > 0 ? piece.OriginalHealth - piece.Health : 0;
}

// Keeps the places with the highest score, in the order they came.
void Keep(Vector2Int place, int score, int& best, std::vector<Vector2Int>& places)
{
    if (!places.empty() && score < best) return;
    if (places.empty() || score > best) places.clear();
    best = score;
    places.push_back(place);
}
}  // namespace

TargetAI::TargetAI(
    GridData& gridData, const GoalTracker& goalTracker, LogicRandom& random, const LockedPiecesLogic& lockedPieces)
    : _gridData(gridData), _goalTracker(goalTracker), _random(random), _lockedPieces(lockedPieces)
{
    _scores.reserve(gridData.GetCells().size());
    _best.reserve(gridData.GetCells().size());
}

// Goals are not weighed against each other: the first one in shuffled order that has a place wins.
// The shuffle draws from the shared generator, so it has to stay ahead of the search.
Vector2Int TargetAI::SinglePropeller()
{
    RefillActiveGoals();
    _random.Shuffle(_activeGoals);
    Vector2Int target;
    for (PieceId goal : _activeGoals)
        if (TryGetCellsWithTargetID(goal, target)) return target;
    return TotalRandomTarget();
}

bool TargetAI::TryGetCellsWithTargetID(PieceId activeGoal, Vector2Int& target)
{
    target = {0, 0};
    _scores.assign(size_t(_gridData.Width * _gridData.Height), 0);
    _best.clear();
    int best = 0;
    for (const Cell& cell : _gridData.GetCells())
    {
        if (!MayHoldGoal(cell)) continue;

        int& score = ScoreOf(_scores, cell.Coord);
        if (activeGoal == PieceId::Bird && HoldsBird(cell))
        {
            // The points go to the cell where the bird's way is blocked or free to open, not to
            // the bird. That cell is kept only on its own visit, so the walk must reach lower
            // cells after upper ones.
            if (const Cell* below = FindFreeCellBelow(cell.Coord)) ScoreOf(_scores, below->Coord) += GoalPieceValue;
        }
        else if (const PieceData* piece = FindGoalPiece(cell, activeGoal))
            score += GoalPieceValue + (piece->HasHealth && piece->HealthRules()->NeverDestroys ? 0 : WearOf(*piece));
        if (score != 0) Keep(cell.Coord, score, best, _best);
    }
    if (_best.empty()) return false;
    target = Draw(_best);
    return true;
}

// An open centre with a sum of 0 is kept too, so on a board without points the draw is among all
// open cells. The random fallback is left for a board with no open cell.
Vector2Int TargetAI::BombPropeller()
{
    GetGridValue(_scores);
    _best.clear();
    int best = 0;
    for (const Cell& cell : _gridData.GetCells())
    {
        if (!IsOpen(cell)) continue;
        Keep(cell.Coord, TestBomb(_scores, cell.Coord), best, _best);
    }
    return _best.empty() ? TotalRandomTarget() : Draw(_best);
}

void TargetAI::GetGridValue(std::vector<int>& scores)
{
    RefillActiveGoals();
    scores.assign(size_t(_gridData.Width * _gridData.Height), 0);
    for (const Cell& cell : _gridData.GetCells())
    {
        if (!MayHoldGoal(cell)) continue;

        for (PieceId goal : _activeGoals)
            if (goal == PieceId::Bird && HoldsBird(cell))
            {
                if (const Cell* below = FindFreeCellBelow(cell.Coord)) ScoreOf(scores, below->Coord) += GoalPieceValue;
            }
            else if (const PieceData* piece = FindGoalPiece(cell, goal))
                ScoreOf(scores, cell.Coord) += GoalPieceValue + WearOf(*piece);
    }
}

// The square is 5 by 5 and clipped at the edges: a centre at 0, 0 sums only the 9 cells from 0 to
// 2 each way. The index must match the column-by-column layout of ScoreOf.
int TargetAI::TestBomb(const std::vector<int>& scores, Vector2Int centre) const
{
    int sum = 0;
    for (int x = std::max(0, centre.X - BombReach); x <= std::min(_gridData.Width - 1, centre.X + BombReach); ++x)
        for (int y = std::max(0, centre.Y - BombReach); y <= std::min(_gridData.Height - 1, centre.Y + BombReach); ++y)
            sum += scores[size_t(x * _gridData.Height + y)];
    return sum;
}

Vector2Int TargetAI::HorizontalRocketPropeller()
{
    // Only the row is used; the column is drawn afresh, after any draw that settled the row.
    int row = GetGridValueHorizontal().Y;
    return DrawOpenCell(_gridData.Width, [=](int column) { return Vector2Int{column, row}; });
}

Vector2Int TargetAI::VerticalRocketPropeller()
{
    int column = GetGridValueVertical().X;
    return DrawOpenCell(_gridData.Height, [=](int row) { return Vector2Int{column, row}; });
}

// Any of a line; the first open one when luck does not help, and the last when none is open.
template <class At> Vector2Int TargetAI::DrawOpenCell(int length, At at)
{
    // Stops at the first open cell, so between one and three numbers are taken from the generator.
    // The scan that follows takes none.
    for (int draw = 0; draw < DrawsInLine; ++draw)
        if (Vector2Int cell = at(_random.Next(0, length)); IsOpen(*_gridData.GetCell(cell))) return cell;
    for (int i = 0; i < length; ++i)
        if (IsOpen(*_gridData.GetCell(at(i)))) return at(i);
    return at(length - 1);
}

Vector2Int TargetAI::GetGridValueHorizontal()
{
    RefillActiveGoals();
    _best.clear();
    int best = 0;
    for (int y = 0; y < _gridData.Height; ++y)
    {
        // Owners are forgotten at each new row, so a large piece can score once in every row it
        // reaches.
        _alreadyCounted.clear();
        int score = 0;
        for (int x = 0; x < _gridData.Width; ++x)
        {
            const Cell& cell = *_gridData.GetCell(x, y);
            if (!IsFree(cell)) continue;
            // Testing y first keeps the lookup of the row above inside the board.
            if (y > 0 && HoldsBird(*_gridData.GetCell(x, y - 1))) ++score;
            for (PieceId goal : _activeGoals) score += GetCellValue(goal, cell);
        }
        if (score > 0) Keep({0, y}, score, best, _best);
    }
    return _best.empty() ? TotalRandomTarget() : Draw(_best);
}

Vector2Int TargetAI::GetGridValueVertical()
{
    RefillActiveGoals();
    _best.clear();
    int best = 0;
    for (int x = 0; x < _gridData.Width; ++x)
    {
        _alreadyCounted.clear();
        int score = 0;
        for (int y = 0; y < _gridData.Height; ++y)
        {
            const Cell& cell = *_gridData.GetCell(x, y);
            if (!MayHoldGoal(cell)) continue;
            for (PieceId goal : _activeGoals) score += GetCellValue(goal, cell);
        }
        // Lines without points are left out, so an empty list means that no column scored. The row
        // of 0 is only a filler.
        if (score > 0) Keep({x, 0}, score, best, _best);
    }
    return _best.empty() ? TotalRandomTarget() : Draw(_best);
}

int TargetAI::GetCellValue(PieceId activeGoal, const Cell& cell)
{
    if (activeGoal == PieceId::Bird && HoldsBird(cell)) return FindFreeCellBelow(cell.Coord) ? GoalPieceValue : 0;

    const PieceData* piece = FindGoalPiece(cell, activeGoal);
    if (!piece) return 0;
    if (piece->HasRoot())
    {
        // A piece lying on two cells of a line with the same owner scores at the first and gives 0
        // at the second, so its size does not inflate the line.
        if (std::ranges::find(_alreadyCounted, piece->RootPiece) != _alreadyCounted.end()) return 0;
        _alreadyCounted.push_back(piece->RootPiece);
    }
    return GoalPieceValue + WearOf(*piece);
}

Vector2Int TargetAI::TotalRandomTarget()
{
    auto draw = [&] {
        // Column before row: swapping the two draws would change the targets that a given seed
        // produces.
        int x = _random.Next(0, _gridData.Width);
        return Vector2Int{x, _random.Next(0, _gridData.Height)};
    };
    Vector2Int target = draw();
    if (IsOpen(*_gridData.GetCell(target))) return target;
    for (int more = 0; more < MoreRandomDraws; ++more)
    {
        target = draw();
        // Later draws are stricter than the first, as they also refuse locked cells. After ten
        // misses the last draw is returned as it is, so callers cannot count on a free cell.
        if (IsFree(*_gridData.GetCell(target))) break;
    }
    return target;
}

void TargetAI::RefillActiveGoals()
{
    _activeGoals.clear();
    _goalTracker.GetActiveGoals(_activeGoals, _gridData);
}

// Locks are not looked at here; IsFree adds that test.
bool TargetAI::IsOpen(const Cell& cell) { return !cell.IsNull() && !cell.HasBoosterBlocker(); }

// A covered bird still wants its way cleared.
bool TargetAI::MayHoldGoal(const Cell& cell) const
{
    return !cell.IsNull() && !_lockedPieces.IsLocked(cell.Coord) && (HoldsBird(cell) || !cell.HasBoosterBlocker());
}

bool TargetAI::IsFree(const Cell& cell) const { return IsOpen(cell) && !_lockedPieces.IsLocked(cell.Coord); }

// Y grows downwards. Closed or locked cells are passed over rather than ending the search, and
// null means that none is free down to the edge.
const Cell* TargetAI::FindFreeCellBelow(Vector2Int coord) const
{
    for (int y = coord.Y + 1; y < _gridData.Height; ++y)
        if (const Cell* cell = _gridData.GetCell(coord.X, y); IsFree(*cell)) return cell;
    return nullptr;
}

const PieceData* TargetAI::FindGoalPiece(const Cell& cell, PieceId goal) const
{
    const PieceData* piece = cell.TryGetPieceWithTargetID(goal, _gridData);
    return piece && !_lockedPieces.IsLocked(piece) && !_gridData.IsInitEnoughGoal(*piece) ? piece : nullptr;
}

int& TargetAI::ScoreOf(std::vector<int>& scores, Vector2Int coord) const
{
    return scores[size_t(coord.X * _gridData.Height + coord.Y)];
}

// Needs a list that is not empty. One number is drawn even for a single candidate.
Vector2Int TargetAI::Draw(const Cells& cells) { return cells[size_t(_random.Next(0, int(cells.size())))]; }
}  // namespace Core

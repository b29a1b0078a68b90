/*
 * Picks the cell that a propeller flies to by trying a chain of choices until one holds a piece.
 * The scoring for the propeller's own kind comes first, then that for a single propeller, the
 * active goals, a bee nest, a random normal cell and the first occupied cell. The goal and
 * fallback steps share two member lists as scratch space, each cleared before it is filled, so one
 * search must finish before the next begins. The random draws come from a shared generator, so
 * changing the order of steps or of gathered cells changes what a seed yields.
 */
#include "Board/Rules/BoosterLauncherPropellerHandler.h"
#include "Board/Level/GoalTracker.h"
#include "Board/Pieces/Catalogues.h"
#include "Board/Rules/PieceDestroyer.h"

namespace Core
{
namespace
{
// Null counts as holding nothing, so the result of GetCell can be passed in unchecked.
bool HoldsPiece(const Cell* cell) { return cell && cell->FirstPiece(); }
}  // namespace

BoosterLauncherPropellerHandler::BoosterLauncherPropellerHandler(GridData& gridData, const GoalTracker& goalTracker,
    const LevelData& levelData, LogicRandom& random, const LockedPiecesLogic& lockedPieces,
    const ItemsDataCollection& itemsDataCollection, PieceDestroyer& destroyer)
    : _gridData(gridData), _goalTracker(goalTracker), _levelData(levelData), _random(random),
      _itemsDataCollection(itemsDataCollection), _destroyer(destroyer),
      _targetAI(gridData, goalTracker, random, lockedPieces)
{
    _candidates.reserve(gridData.GetCells().size());
}

Cell* BoosterLauncherPropellerHandler::FindSmartTarget(PieceId boosterId)
{
    // A kind without a scoring of its own, or one whose best cell is empty, goes on to the plain
    // propeller's choice.
    if (Cell* cell = FindSpecialTarget(boosterId); HoldsPiece(cell)) return cell;
    Cell* cell = _gridData.GetCell(_targetAI.SinglePropeller());
    if (HoldsPiece(cell)) return cell;
    // The failed cell goes in as the fallback. If no goal offers a better one it comes back and
    // fails the same test again.
    cell = FindGoalTarget(boosterId, cell);
    if (HoldsPiece(cell)) return cell;

    if (PieceData* nest = _gridData.GetOnePieceWithId(PieceId::BeeNest)) return _gridData.GetCell(nest->Coord);

    _candidates.clear();
    for (Cell& normal : _gridData.GetNormalCells()) _candidates.push_back(&normal);
    if (!_candidates.empty()) return Draw(_candidates);

    for (Cell& any : _gridData.GetCells())
        if (HoldsPiece(&any)) return &any;
    // Reached only when no cell holds a piece, so what is returned here is null or an empty cell.
    return cell;
}

Cell* BoosterLauncherPropellerHandler::FindSpecialTarget(PieceId boosterId)
{
    switch (boosterId)
    {
    case PieceId::PropellerBomb:
    case PieceId::PropellerBombInSky: return _gridData.GetCell(_targetAI.BombPropeller());
    case PieceId::PropellerRocketHorizontal:
    case PieceId::PropellerRocketHorizontalInSky: return _gridData.GetCell(_targetAI.HorizontalRocketPropeller());
    case PieceId::PropellerRocketVertical:
    case PieceId::PropellerRocketVerticalInSky: return _gridData.GetCell(_targetAI.VerticalRocketPropeller());
    default: return nullptr;
    }
}

Cell* BoosterLauncherPropellerHandler::FindGoalTarget(PieceId boosterId, Cell* cell)
{
    _goals.clear();
    _goalTracker.GetActiveGoals(_goals, _gridData);
    if (_goals.empty()) return cell;

    // Only the goal that goes first is drawn; the rest keep their order. With goals A, B, C and a
    // draw of 1, B is tried first, then A, then C.
    int first = _levelData.RandomGoalAcquisition ? _random.Next(int(_goals.size())) : 0;
    PieceId goal = _goals[size_t(first)];
    _goals.erase(_goals.begin() + first);
    if (goal == PieceId::None) return cell;

    cell = GetTargetCellById(boosterId, goal, cell);
    // Each try hands the last cell on as the next fallback, and the first goal with an occupied
    // cell ends the loop.
    for (size_t i = 0; i < _goals.size() && !HoldsPiece(cell); ++i)
        cell = GetTargetCellById(boosterId, _goals[i], cell);
    return cell;
}

Cell* BoosterLauncherPropellerHandler::GetTargetCellById(PieceId boosterId, PieceId target, Cell* fallback)
{
    Hit hit{DamageType::Booster, boosterId};
    const PieceTemplate* kind = _itemsDataCollection.GetPieceData(target);
    _candidates.clear();
    if (kind && kind->Health)
    {
        for (Cell& cell : _gridData.GetCells())
            if (!cell.HasBlocker(target) && HoldsTarget(cell, target, hit)) _candidates.push_back(&cell);
        // The draw is even over cells: one with two matching pieces is listed once.
        return _candidates.empty() ? fallback : Draw(_candidates);
    }

    for (Cell& cell : _gridData.GetCells())
        if (cell.HasBoosterTargetId(target)) _candidates.push_back(&cell);
    if (_candidates.empty()) return fallback;

    // A goal that takes no damage, such as a bird, is helped by clearing the way below it.
    Vector2Int holder = Draw(_candidates)->Coord;
    _candidates.clear();
    // Y grows downwards. For a holder in row 3 of a board 8 high this looks at rows 4 to 7.
    for (int y = holder.Y + 1; y < _gridData.Height; ++y)
    {
        Cell& cell = *_gridData.GetCell(holder.X, y);
        if (cell.HasBlocker(target)) continue;
        // The uppermost piece speaks for the cell; if it cannot be damaged, those beneath are not
        // considered.
        PieceData* piece = cell.Top() ? cell.Top() : cell.Middle() ? cell.Middle() : cell.Bottom();
        if (piece && _destroyer.CanBeDamaged(*piece, hit)) _candidates.push_back(&cell);
    }
    return _candidates.empty() ? fallback : Draw(_candidates);
}

bool BoosterLauncherPropellerHandler::HoldsTarget(const Cell& cell, PieceId target, const Hit& hit)
{
    bool holds = false;
    cell.ForEachPiece([&](PieceData& piece) {
        holds = holds || (_destroyer.CanBeDamaged(piece, hit) &&
                             _itemsDataCollection.IsSamePieceId(piece.BoosterTargetId(), target));
    });
    return holds;
}

Cell* BoosterLauncherPropellerHandler::Draw(const std::vector<Cell*>& cells)
{
    // The list must not be empty; the callers check that first.
    return cells[size_t(_random.Next(int(cells.size())))];
}
}  // namespace Core

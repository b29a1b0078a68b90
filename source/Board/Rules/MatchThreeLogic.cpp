#include "Board/Rules/MatchThreeLogic.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Rules/Relations.h"
#include <algorithm>
#include <array>
#include <stdexcept>

namespace Core
{
namespace
{
Vector2Int MainStep(Vector2Int from, Vector2Int to)
{
    Vector2Int way = to - from;
    if (std::abs(way.X) > std::abs(way.Y)) return {way.X >= 1 ? 1 : -1, 0};
    return {0, way.Y >= 1 ? 1 : -1};
}
}  // namespace

MatchThreeLogic::MatchThreeLogic(PieceDestroyer& destroyer, BoosterLauncher& boosterLauncher, GridData& grid,
    const ItemsData& itemsData, LockedPiecesInput& lockedPiecesInput, LockedPiecesLogic& lockedPiecesLogic,
    GridAnalyzer& gridAnalyzer)
    : _destroyer(destroyer), _boosterLauncher(boosterLauncher), _grid(grid), _itemsData(itemsData),
      _lockedPiecesInput(lockedPiecesInput), _lockedPiecesLogic(lockedPiecesLogic), _gridAnalyzer(gridAnalyzer)
{}

bool MatchThreeLogic::IsAdjacent(Vector2Int a, Vector2Int b) { return std::abs(a.X - b.X) + std::abs(a.Y - b.Y) == 1; }

bool MatchThreeLogic::Drag(Vector2Int from, Vector2Int to, Change*& output)
{
    output = nullptr;
    if (from == to) throw std::invalid_argument("from and to cannot be the same. Value: " + from.ToString());
    Cell* fromCell = _grid.GetCell(from);
    if (!fromCell) return false;

    auto fail = [&] {
        output = _grid.New<MoveFailedChange>(from, to);
        return false;
    };
    if (!IsAdjacent(from, to))
    {
        // A long drag means its first step.
        Vector2Int neighbour = from + MainStep(from, to);
        Cell* cell = _grid.GetCell(neighbour);
        if (!cell || cell->IsBlocked(false) || !cell->Middle()) return fail();
        to = neighbour;
    }
    Cell* toCell = _grid.GetCell(to);
    if (!toCell) return fail();

    PieceData* piece1 = fromCell->Middle();
    PieceData* piece2 = toCell->Middle();
    if (!piece1 && !piece2) return false;
    if (fromCell->IsCovered() || toCell->IsCovered()) return false;
    if (piece1 ? _lockedPiecesInput.IsLocked(piece1) : _lockedPiecesInput.IsLocked(from)) return false;
    if (piece2 ? _lockedPiecesInput.IsLocked(piece2) : _lockedPiecesInput.IsLocked(to)) return false;

    switch (GetRelation(piece1, piece2))
    {
    case MatchRelation::Pieces: return SwapPieces(*piece1, *piece2, output);
    case MatchRelation::BoosterAndPiece: return SwapBoosterAndPieces(*piece1, *piece2, output);
    case MatchRelation::Boosters: output = CheckForCombination(*piece1, *piece2); return true;
    case MatchRelation::PieceAndBlocker: return fail();
    case MatchRelation::PieceAndEmpty:
        if (piece1 && !toCell->IsNull()) return SwapPiecesAndEmpty(*piece1, to, output);
        if (piece2 && !fromCell->IsNull()) return SwapPiecesAndEmpty(*piece2, from, output);
        return fail();
    case MatchRelation::NotMovable: return false;
    }
    throw std::out_of_range("relation");
}

bool MatchThreeLogic::SwapPieces(PieceData& piece1, PieceData& piece2, Change*& output)
{
    if (!piece1.IsMovable || !piece2.IsMovable)
    {
        output = _grid.New<MoveFailedChange>(piece1.Pointer(), piece2.Pointer());
        return false;
    }
    Cell& cell1 = *_grid.GetCell(piece1.Coord);
    Cell& cell2 = *_grid.GetCell(piece2.Coord);
    PiecePointer from = piece1.Pointer(), to = piece2.Pointer();
    _grid.Swap(cell1, cell2);

    auto [shape1, shape2] = _gridAnalyzer.GetValidMatchesAround(_grid, piece1, piece2);
    if (!shape1 && !shape2)
    {
        _grid.Swap(cell1, cell2);
        output = _grid.New<MatchFailedChange>(piece1.Pointer(), piece2.Pointer());
        return false;
    }

    output = _grid.New<ValidMoveChange>(from, to);
    if (shape1) output->Add(_destroyer.ApplyDetectedShape(*shape1, false));
    if (shape2) output->Add(_destroyer.ApplyDetectedShape(*shape2, false));
    return true;
}

bool MatchThreeLogic::SwapBoosterAndPieces(PieceData& piece1, PieceData& piece2, Change*& output)
{
    if (!piece1.IsMovable || !piece2.IsMovable)
    {
        output = _grid.New<MoveFailedChange>(piece1.Pointer(), piece2.Pointer());
        return false;
    }
    output = _grid.New<ValidMoveChange>(piece1.Pointer(), piece2.Pointer());
    _grid.Swap(piece1.Coord, piece2.Coord);

    bool isFirstBooster = piece1.Type == PieceType::Booster;
    PieceData& booster = isFirstBooster ? piece1 : piece2;
    PieceData& normal = isFirstBooster ? piece2 : piece1;
    if (auto shape = _gridAnalyzer.GetValidMatchAroundPiece(_grid, normal))
    {
        Change* match = _destroyer.ApplyDetectedShape(*shape, false);
        output->Add(match);
        if (auto* merge = As<MergeChange>(match))
        {
            // The new booster outlives the blast beside it.
            PiecePointer created{merge->CreatedBooster.InstanceId, merge->CreatedBooster.Index};
            _lockedPiecesInput.Lock(created);
            _lockedPiecesLogic.Lock(created);
        }
    }
    output->Add(_boosterLauncher.Launch(booster, &normal));
    return true;
}

bool MatchThreeLogic::SwapPiecesAndEmpty(PieceData& piece, Vector2Int to, Change*& output)
{
    Vector2Int from = piece.Coord;
    if (!piece.IsMovable)
    {
        output = _grid.New<MoveFailedChange>(from, to);
        return false;
    }
    PiecePointer fromPointer = piece.Pointer();
    PiecePointer toPointer{PieceInstanceId::None, to};
    _grid.Swap(from, to);
    if (piece.Type == PieceType::Booster)
    {
        output = _grid.New<ValidMoveChange>(fromPointer, toPointer);
        output->Add(_boosterLauncher.Launch(piece));
        return true;
    }
    if (auto shape = _gridAnalyzer.GetValidMatchAroundPiece(_grid, piece))
    {
        output = _grid.New<ValidMoveChange>(fromPointer, toPointer);
        output->Add(_destroyer.ApplyDetectedShape(*shape, false));
        return true;
    }
    _grid.Swap(from, to);
    output = _grid.New<MoveFailedChange>(fromPointer, toPointer);
    return false;
}

// Two boosters always make a move: they become one, or three propellers, or both go off with the other as partner.
Change* MatchThreeLogic::CheckForCombination(PieceData& piece1, PieceData& piece2)
{
    auto recipe = std::ranges::find_if(_itemsData.CombinationRecipes,
        [&](const CombinationRecipe& one) { return one.IsMatchFor(piece1.Id, piece2.Id); });
    bool isCombined = recipe != _itemsData.CombinationRecipes.end();
    if (isCombined && _grid.GetPieceData(recipe->Result)) return Combine(piece1, piece2, recipe->Result, false);
    if (!isCombined && piece1.Id == PieceId::Propeller && piece2.Id == PieceId::Propeller)
        return Combine(piece1, piece2, PieceId::Propeller, true);

    auto* move = _grid.New<ValidMoveChange>(piece1.Pointer(), piece2.Pointer());
    _grid.Swap(piece1.Coord, piece2.Coord);
    move->Change::Add(_boosterLauncher.Launch(piece1, &piece2));
    move->Change::Add(_boosterLauncher.Launch(piece2, &piece1));
    return move;
}

// Where the drag ended.
Change* MatchThreeLogic::Combine(PieceData& piece1, PieceData& piece2, PieceId result, bool isPropellerPair)
{
    std::array merged{piece1.Pointer(), piece2.Pointer()};
    Vector2Int place = piece2.Coord;
    _grid.DeletePiece(merged[0], PieceId::None);
    _grid.DeletePiece(merged[1], PieceId::None);
    PieceData* booster = _grid.CreatePiece(result, place);
    if (!booster) throw std::runtime_error("No room for " + NameOf(result) + " at " + place.ToString());

    auto* merge = _grid.New<MergeChange>(NewPieceData::FromPiece(*booster), merged, false);
    auto launch = [&](PieceData& piece) {
        LaunchChange* change = _boosterLauncher.Launch(piece);
        if (change) change->IsPropellerPropeller = isPropellerPair;
        merge->Add(change);
    };
    launch(*booster);
    for (int more = 0; isPropellerPair && more < 2; ++more)
    {
        PieceData* inSky = _grid.CreatePiece(PieceId::PropellerInSky, place);
        if (!inSky) break;
        merge->Add(_grid.New<CreatePieceChange>(NewPieceData::FromPiece(*inSky)));
        launch(*inSky);
    }
    return merge;
}
}  // namespace Core

#include "Gameplay/Merge/Rules/MergeLogic.h"
#include <algorithm>
#include <array>
#include <stdexcept>

namespace Core
{
bool MergeLogic::Drag(Vector2Int from, Vector2Int to, Change*& change)
{
    change = nullptr;
    if (from == to) throw std::invalid_argument("from and to cannot be the same. Value: " + from.ToString());
    Cell* fromCell = _grid.GetCell(from);
    Cell* toCell = _grid.GetCell(to);
    if (!fromCell || !toCell || toCell->IsNull() || !fromCell->Middle()) return false;

    const PieceData& dragged = *fromCell->Middle();
    const PieceData* target = toCell->Middle();
    if (!target)
    {
        if (_commons.TutorialActive) return false;
        change = _grid.New<ValidMoveChange>(dragged.Pointer(), PiecePointer{PieceInstanceId::None, to});
        change->Add(Deselection());
        _grid.Swap(from, to);
        return false;
    }

    const auto recipe = std::ranges::find_if(_itemsData.CombinationRecipes,
        [&](const CombinationRecipe& one) { return one.IsMatchFor(dragged.Id, target->Id); });
    const bool merges = recipe != _itemsData.CombinationRecipes.end();
    change = merges ? Merge(dragged.Pointer(), target->Pointer(), recipe->Result)
                    : _grid.New<MergeFailedChange>(dragged.Pointer(), target->Pointer());
    change->Add(Deselection());
    return merges;
}

Change* MergeLogic::Merge(PiecePointer dragged, PiecePointer target, PieceId result)
{
    const std::array merged{dragged, target};
    for (const PiecePointer& piece : merged) _grid.DeletePiece(piece, PieceId::None);
    const PieceData* created = _grid.CreatePiece(result, *target.Index);
    if (!created) throw std::runtime_error("No " + NameOf(result) + " could be made at " + target.Index->ToString());
    return _grid.New<MergeChange>(NewPieceData::FromPiece(*created), merged, false);
}

Change* MergeLogic::Deselection()
{
    return _grid.New<SelectPieceChange>(std::nullopt, std::span<const PiecePointer>());
}

bool MergeLogic::Click(Vector2Int coord, Change*& change)
{
    change = nullptr;
    Cell* cell = _grid.GetCell(coord);
    if (!cell) return false;
    const PieceData* tapped = cell->Middle();
    const PieceData* selected = _firstPiece.IsNone() ? nullptr : _grid.Find(_firstPiece);
    if (!selected)
    {
        if (!tapped) return false;
        _firstPiece = tapped->UniqueId;
        change = _grid.New<SelectPieceChange>(tapped->Pointer(), GetMergeHint(*tapped));
        return false;
    }

    bool merged = false;
    if (tapped == selected) change = Deselection();
    else merged = Drag(selected->Coord, coord, change);
    _firstPiece = PieceInstanceId::None;
    return merged;
}

std::vector<PiecePointer> MergeLogic::GetMergeHint(const PieceData& piece) const
{
    std::vector<PiecePointer> partners;
    for (Cell& cell : _grid.GetCells())
    {
        const PieceData* other = cell.Middle();
        if (!other || other == &piece) continue;
        for (const CombinationRecipe& recipe : _itemsData.CombinationRecipes)
            if (recipe.IsMatchFor(piece.Id, other->Id)) partners.push_back(other->Pointer());
    }
    return partners;
}

Change* MergeLogic::AddPiece(PieceId id)
{
    for (Cell& cell : _grid.GetCells())
    {
        if (cell.IsNull() || cell.Middle()) continue;
        const PieceData* created = _grid.CreatePiece(id, cell.Coord);
        return created ? _grid.New<CreatePieceChange>(NewPieceData::FromPiece(*created)) : nullptr;
    }
    return nullptr;
}
}  // namespace Core

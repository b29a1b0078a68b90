#pragma once
#include "Board/Grid/GridData.h"
#include "Board/Pieces/Catalogues.h"
#include "Board/Rules/IGridLogic.h"
#include "Common/Tutorial/MergeCommons.h"

namespace Core
{
// The rules of the merge board: an item may be dropped anywhere, and two that a recipe names become one.
class MergeLogic : public IGridLogic
{
public:
    MergeLogic(GridData& grid, const ItemsData& itemsData, const MergeCommons& commons)
        : _grid(grid), _itemsData(itemsData), _commons(commons)
    {}

    Core::GamePlayType GamePlayType() const override { return Core::GamePlayType::Merge; }
    bool Drag(Vector2Int from, Vector2Int to, Change*& change) override;  // only a merge is a move
    bool Click(Vector2Int coord, Change*& change) override;  // the first tap selects, the second drags there
    Change* AddPiece(PieceId id) override;                   // into the first free cell, column by column

    std::vector<PiecePointer> GetMergeHint(const PieceData& piece) const;  // what it can be merged with

private:
    Change* Merge(PiecePointer dragged, PiecePointer target, PieceId result);
    Change* Deselection();

    GridData& _grid;
    const ItemsData& _itemsData;
    const MergeCommons& _commons;
    PieceInstanceId _firstPiece = PieceInstanceId::None;  // selected; the magnet may merge it away meanwhile
};
}  // namespace Core

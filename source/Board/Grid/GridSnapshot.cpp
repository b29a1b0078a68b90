/*
 * Packs a board into flat arrays and builds it up again. Take copies the cells' flags, the pieces
 * and their children lists. PutInto reads the same arrays with running pointers, so both must go
 * through cells, pieces and lists in exactly the same order. Grid runs PutInto on a board of its
 * own at the first request and keeps it until the next Take, which ends all references to it.
 */
#include "Board/Grid/GridSnapshot.h"
#include <algorithm>
#include <stdexcept>

namespace Core
{
void GridSnapshot::Take(const GridCells& grid)
{
    _opened.reset();
    _width = grid.Width;
    _height = grid.Height;
    _fixedColumnsIndices = grid._fixedColumnsIndices;
    _randomStates = grid._randomStatesPerColumn;
    _cells.resize(grid._cells.size());
    _children.clear();

    // Room grows to twice the need: 50 pieces make 100 places, and a later board of up to 100 fits
    // without a new array. The write pointer is taken after this, as resizing may move the array.
    if (_pieces.size() < size_t(grid._pieces.Count())) _pieces.resize(size_t(grid._pieces.Count()) * 2);
    PieceData* piece = _pieces.data();
    CellContent* content = _cells.data();
    for (const Cell& cell : grid._cells)
    {
        if (const PieceData* middle = cell.OnlyMiddle(); middle && !middle->HasChildrenList) [[likely]]
            *piece++ = *middle;
        else if (cell._filled)
            cell.ForEachPiece([&](const PieceData& original) {
                *piece++ = original;
                if (original.HasChildrenList) CopyChildren(original);
            });
        *content++ = {cell._filled, cell._isNull, cell.IsDropper, uint8_t(cell._sky.size())};
    }
}

void GridSnapshot::CopyChildren(const PieceData& piece)
{
    // A list of the pieces 7 and 9 is stored as 2, 7, 9. Without the 2, unpacking could not tell
    // where the next piece's list starts.
    _children.push_back({int(piece.ChildrenPieces().size())});
    _children.insert(_children.end(), piece.ChildrenPieces().begin(), piece.ChildrenPieces().end());
}

void GridSnapshot::PutInto(GridCells& grid) const
{
    if (grid.Width != _width || grid.Height != _height || grid._cells.size() != _cells.size())
        throw std::invalid_argument("a board of another size");

    grid._fixedColumnsIndices = _fixedColumnsIndices;
    grid._randomStatesPerColumn = _randomStates;
    // Has to come before unpacking: a number that is still in the store would make Enter throw.
    grid._pieces.Clear();
    const PieceData* packed = _pieces.data();
    const PieceInstanceId* children = _children.data();
    for (size_t i = 0; i < _cells.size(); ++i)
    {
        Cell& cell = grid._cells[i];
        cell._isNull = _cells[i].IsNull;
        cell.IsDropper = _cells[i].IsDropper;
        cell._slots = {};
        cell._filled = _cells[i].Slots;
        cell._sky.clear();
        auto unpack = [&]() -> PieceData* {
            PieceData& piece = grid._pieces.New(*packed);
            piece.OriginalHealth = piece.Health;
            if (piece.HasChildrenList)
            {
                int count = children++->Value;
                piece.ChildrenPieces().assign(children, children + count);
                children += count;
            }
            grid._pieces.Enter(piece);
            ++packed;
            return &piece;
        };
        for (int k = 0; k < _cells[i].Sky; ++k) cell._sky.push_back(unpack());
        for (PieceLayer layer : Cell::SlotOrder)
            if (_cells[i].Slots >> int(layer) & 1) cell._slots[size_t(layer)] = unpack();
    }
}

const GridCells& GridSnapshot::Grid() const
{
    if (!_opened)
    {
        auto grid = std::make_unique<GridCells>();
        grid->Width = _width;
        grid->Height = _height;
        grid->WeightState = GridCells::UniformWeightState;
        // PutInto matches cells by index alone, so this order decides which coordinates they get:
        // with a height of 9, cell (2, 3) has index 21.
        for (int x = 0; x < _width; ++x)
            for (int y = 0; y < _height; ++y)
                grid->_cells.emplace_back(Vector2Int{x, y}, false, false, grid->_pieces.Memory());
        PutInto(*grid);
        _opened = std::move(grid);
    }
    return *_opened;
}
}  // namespace Core

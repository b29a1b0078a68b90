/*
 * Finds and counts the pieces of a board, with the piece store answering for instance numbers and
 * the cells for places and kinds.
 */
#include "Board/Grid/GridSnapshot.h"
#include <stdexcept>

namespace Core
{
bool GridCells::IsValid(const PiecePointer& pointer) const
{
    // A pointer with a cell on the board holds only if the piece lies in that very cell. An index
    // off the board is passed over, and the store alone decides.
    if (pointer.Index)
        if (const Cell* cell = GetCell(*pointer.Index); cell && !cell->HasInstanceId(pointer.Id)) return false;
    return IsValid(pointer.Id);
}

PieceData& GridCells::operator[](PieceInstanceId id) const
{
    if (PieceData* piece = Find(id)) return *piece;
    throw std::out_of_range("There is no piece " + id.ToString() + " on the board");
}

PieceData* GridCells::GetPiece(const PiecePointer& pointer, bool enforceIndex) const
{
    PieceData* piece = Find(pointer.Id);
    return piece && enforceIndex && pointer.Index && piece->Coord != *pointer.Index ? nullptr : piece;
}

PieceData* GridCells::GetOnePieceWithId(PieceId id) const
{
    for (const Cell& cell : _cells)
    {
        for (PieceData* piece : cell.Sky())
            if (piece->Id == id) return piece;
        for (PieceData* piece : {cell.Top(), cell.Middle(), cell.Bottom()})
            if (piece && piece->Id == id) return piece;
    }
    return nullptr;
}

// Sees top, middle and bottom only. A piece in the sky is not counted, although GetOnePieceWithId
// finds it.
int GridCells::GetPiecesCountWithId(PieceId id) const
{
    int count = 0;
    ForEachPieceWithId(id, [&](PieceData&) { ++count; });
    return count;
}

std::string GridCells::PrettyPrint() const
{
    std::string text;
    for (int y = 0; y < Height; ++y)
    {
        for (int x = 0; x < Width; ++x)
        {
            const PieceData* middle = GetCell(x, y)->Middle();
            text += (middle ? NameOf(middle->Id) : "None").substr(0, 4) + "\t";
        }
        text += "\n\n";
    }
    return text;
}

void GridCells::Revert(const GridSnapshot& copy) { copy.PutInto(*this); }
}  // namespace Core

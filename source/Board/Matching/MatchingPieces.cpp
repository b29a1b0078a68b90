/*
 * Writes a group as text, either one line for each piece or a picture of the whole board.
 */
#include "Board/Matching/MatchingPieces.h"
#include <algorithm>

namespace Core
{
std::string MatchingPieces::ToString() const
{
    std::string text;
    for (const PieceData* piece : Pieces) text += NameOf(piece->Id) + "\t" + piece->Coord.ToString() + "\n";
    return text;
}

std::string MatchingPieces::PrettyPrint(int height, int width) const
{
    std::string text;
    for (int y = 0; y < height; ++y, text += "\n\n")
        for (int x = 0; x < width; ++x)
        {
            auto piece = std::ranges::find(Pieces, Vector2Int{x, y}, &PieceData::Coord);
            std::string cell =
                piece != Pieces.end() ? NameOf((*piece)->Id) : std::to_string(x) + "--" + std::to_string(y);
            // Four characters at most keep the columns even. A cell outside the group shows its
            // coordinates, such as 3--5 for column 3, row 5.
            text += cell.substr(0, 4) + "\t";
        }
    return text;
}
}  // namespace Core

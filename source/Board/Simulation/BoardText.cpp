/*
 * Draws a board as lines of text, with column numbers on top and a row number before each line.
 * Every cell starts from a sign for its own kind, which a middle piece replaces unless the cell is
 * a dropper. The sign is then coloured on request, padded to three columns and framed by one
 * character on either side for cover and ground.
 */
#include "Board/Simulation/BoardText.h"
#include "Board/Grid/GridCells.h"

namespace Core
{
namespace
{
struct Sign
{
    std::string Text;
    // Counted in terminal columns, since the symbols take several bytes each and Text.size() would
    // misalign the board.
    int Width;
    int Colour;  // of the terminal's 256
};

Sign SignOf(PieceId id)
{
    switch (id)
    {
    case PieceId::Blue: return {"●", 1, 33};
    case PieceId::Green: return {"◆", 1, 34};
    case PieceId::Yellow: return {"★", 1, 220};
    case PieceId::Red: return {"■", 1, 160};
    case PieceId::Purple: return {"▲", 1, 134};
    case PieceId::Orange: return {"♥", 1, 208};
    case PieceId::RocketHorizontal: return {"<->", 3, 15};
    case PieceId::RocketVertical: return {"^|v", 3, 15};
    case PieceId::Bomb: return {"(*)", 3, 15};
    case PieceId::Propeller: return {"-x-", 3, 15};
    case PieceId::Disco: return {"(%)", 3, 15};
    default: return {NameOf(id).substr(0, 2), 2, 180};
    }
}

// A piece without a sign of its own shows its first letters and the hits that it still takes, in the colour that it
// wants to be hit with.
Sign SignOf(const PieceData& piece)
{
    Sign sign = SignOf(piece.Id);
    // Width 2 occurs only in the default case above, so it marks the pieces without a sign of
    // their own.
    if (sign.Width != 2) return sign;
    if (piece.Damager != PieceId::None) sign.Colour = SignOf(piece.Damager).Colour;
    // Capped at 9 to keep one digit and so three columns: 12 hits left show as 9.
    if (piece.HasHealth && piece.Health > 1)
        sign = {sign.Text + std::to_string(std::min(piece.Health, 9)), 3, sign.Colour};
    return sign;
}
}  // namespace

std::string BoardText(const GridCells& grid, bool inColour)
{
    std::string text = "   ";
    for (int x = 0; x < grid.Width; ++x) text += "  " + std::to_string(x) + "  ";
    text += "\n";
    for (int y = 0; y < grid.Height; ++y)
    {
        text += (y < 10 ? " " : "") + std::to_string(y) + " ";
        for (int x = 0; x < grid.Width; ++x)
        {
            const Cell& cell = *grid.GetCell(x, y);
            Sign sign{cell.IsDropper ? "v" : cell.IsNull() ? " " : "·", 1, 240};
            if (const PieceData* middle = cell.Middle(); middle && !cell.IsDropper) sign = SignOf(*middle);
            std::string shown =
                inColour ? "\033[38;5;" + std::to_string(sign.Colour) + "m" + sign.Text + "\033[0m" : sign.Text;
            // Padding fills up to three columns: width 1 gets one space on each side, width 2 only
            // one after it, width 3 none. It follows the colouring, whose escape codes take no
            // columns.
            shown = std::string(size_t(3 - sign.Width) / 2, ' ') + shown + std::string(size_t(4 - sign.Width) / 2, ' ');
            text += (cell.Top() ? "[" : " ") + shown + (cell.Top() ? "]" : cell.Bottom() ? "'" : " ");
        }
        text += "\n";
    }
    return text;
}
}  // namespace Core

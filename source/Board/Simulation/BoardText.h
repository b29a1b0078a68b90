#pragma once
#include <string>

namespace Core
{
class GridCells;

// A board for a terminal: five letters a cell. A cover stands in brackets around the piece, [●], and what lies under it
// shows as a mark after it, ●'.
std::string BoardText(const GridCells& grid, bool inColour);
}  // namespace Core

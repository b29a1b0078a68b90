#pragma once
#include "Board/Pieces/PieceId.h"
#include "Engine/Base/Vector2Int.h"

namespace Core
{
// One request to a board, as scripts write it:
//     swap 3 4 3 5      tap 2 2      power Row 0 7      moves      consume      end
struct Command
{
    enum class Kind : uint8_t {
        Swap,
        Tap,
        Power,
        Moves,    // buys the next extra-move step
        Consume,  // after a win: one remaining move becomes a rocket
        End,      // after a win: launches every booster on the board
    };
    Kind What{};
    Vector2Int From, To;
    PowerUpType PowerUp{};

    static Command Parse(const std::string& line);  // throws std::invalid_argument
    std::string ToString() const;
};
}  // namespace Core

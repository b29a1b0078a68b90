#pragma once
#include "Board/Changes/Change.h"

namespace Core
{
// The rules of a kind of board. Both answer whether a move was made; change is what to show, or stays null.
class IGridLogic
{
public:
    virtual ~IGridLogic() = default;
    virtual Core::GamePlayType GamePlayType() const = 0;
    virtual bool Drag(Vector2Int from, Vector2Int to, Change*& change) = 0;
    virtual bool Click(Vector2Int coord, Change*& change) = 0;
    virtual Change* AddPiece(PieceId) { return nullptr; }  // the merge board's; null when there is no room
};
}  // namespace Core

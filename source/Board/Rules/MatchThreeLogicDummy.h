#pragma once
#include "Board/Rules/IGridLogic.h"

namespace Core
{
// The rules of a match-three board that is only looked at: whatever the player tries is refused, and shows nothing.
class MatchThreeLogicDummy : public IGridLogic
{
public:
    Core::GamePlayType GamePlayType() const override { return Core::GamePlayType::MatchThree; }
    bool Drag(Vector2Int, Vector2Int, Change*& change) override { return Refuse(change); }
    bool Click(Vector2Int, Change*& change) override { return Refuse(change); }

private:
    static bool Refuse(Change*& change)
    {
        change = nullptr;
        return false;
    }
};
}  // namespace Core

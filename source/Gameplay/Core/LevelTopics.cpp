#include "Gameplay/Core/LevelTopics.h"
#include "Gameplay/Core/GridController.h"

namespace Core
{
int BeforeMovePlay::MoveCount() const { return GridResult->RemainingMoves; }
int AfterMovePlay::RemainingMove() const { return GridResult->RemainingMoves; }
}  // namespace Core

/*
 * Both messages read the moves left from their shared result, which must not be null.
 */
#include "Board/Level/LevelTopics.h"
#include "Board/Rules/GridController.h"

namespace Core
{
int BeforeMovePlay::MoveCount() const { return GridResult->RemainingMoves; }
int AfterMovePlay::RemainingMove() const { return GridResult->RemainingMoves; }
}  // namespace Core

#pragma once
#include "Gameplay/Core/GridData.h"

namespace Core
{
class GridMovement
{
public:
    FillChange* Fill(Change* root, bool checkMatches, bool launchBoosters, bool isGameEnded);
    void ShuffleAndFill(Change* root, bool powerUpUsed, bool fill);
    void SetStartOfTurn();
    BackwardMoveChange* SetEndOfTurn();
};
}  // namespace Core

#pragma once
#include "Gameplay/Core/GridData.h"

namespace Core
{
struct RevertFailedException : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// When the player moves on before the last tree has been shown, takes back the part that never will be.
class GridRevert
{
public:
    void Revert(GridData& grid, GoalTracker& goalTracker, Change* lastTree);
};
}  // namespace Core

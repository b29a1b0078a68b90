/*
 * Gives the pieces listed in the level data their starting state, and on a later call moves the
 * changeable pieces on, each step recorded under the caller's change.
 */
#include "Board/Rules/PieceStateController.h"
#include "Board/Grid/GridData.h"
#include "Board/Level/LevelData.h"
#include "Engine/Base/Log.h"

namespace Core
{
void PieceStateController::SetPieceInitialState(const LevelData& levelData, GridData& grid)
{
    for (const LevelPieceStateData& state : levelData.StateDatas)
    {
        Cell* cell = grid.GetCell(state.Coordination);
        PieceData* piece = cell ? cell->Middle() : nullptr;
        const StateChangerData* states = piece ? piece->StateChanger() : nullptr;
        // With 3 states, 0 to 2 pass and 3 is refused; a bad entry is logged and the rest still
        // apply.
        if (states && state.StartingState >= 0 && state.StartingState < states->StateCount)
            piece->InitState(state.StartingState);
        else Log::Error("levelData.StateDatas Is Wrong");
    }
}

void PieceStateController::ChangeAllStates(GridData& grid, Change& change)
{
    if (!grid.PieceMap().Specials().StateChangers) return;
    grid.PieceMap().ForEach([&](PieceData& piece) {
        if (!piece.StateChangable()) return;
        // Advanced first, so the change records the new state.
        piece.NextState();
        change.Add(grid.New<DamagableStateChange>(piece.Pointer(), piece.CurrentState));
    });
}
}  // namespace Core

#pragma once
namespace Core
{
class Change;
class GridData;
class LevelData;

// Pieces that go on to another state after every move.
namespace PieceStateController
{
void SetPieceInitialState(const LevelData& levelData, GridData& grid);
void ChangeAllStates(GridData& grid, Change& change);  // recorded under the change
}  // namespace PieceStateController
}  // namespace Core

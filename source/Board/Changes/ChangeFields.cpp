#include "Board/Changes/Changes.h"
#include "Engine/Data/Fields.h"

// What fault reports tell of a change.
namespace Core
{
void Change::Fields(FieldList& f) const { f("SubChanges", _subChanges)("Status", Status); }

void SwapChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("Swaps", Swaps);
}

void ShuffleChange::Fields(FieldList& f) const
{
    SwapChange::Fields(f);
    f("PowerUpUsed", PowerUpUsed);
}

void BackwardMoveChange::Fields(FieldList& f) const
{
    SwapChange::Fields(f);
    f("FailedUpMoves", FailedUpMoves);
}

void CreatePieceChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("Piece", Piece);
}

void DamageChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("Piece", Piece)("PiecesToCreate", PiecesToCreate);
}

void DestroyChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("Piece", Piece)("HitedChild", HitedChild)("PiecesToCreate", PiecesToCreate)("NeverCreate", NeverCreate);
}

void FillChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("Moves", Moves)("PiecesToCreate", PiecesToCreate);
}

void GameWinChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("CoinsCollected", CoinsCollected);
}

void LaunchChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("BoosterPiece", BoosterPiece)("TargetPiece", TargetPiece)("PieceToCreate", PieceToCreate);
}

void MatchChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("DestroyedCells", DestroyedCells);
}

void MergeChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("CreatedBooster", CreatedBooster)("MergedPieces", MergedPieces);
}

void PowerUpChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("UsedPowerup", UsedPowerup)("ClickedPiece", ClickedPiece);
}

void PreLaunchChange::Fields(FieldList& f) const
{
    Change::Fields(f);
    f("BoosterPiece", BoosterPiece);
}
}  // namespace Core

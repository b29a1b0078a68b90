#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// The tile below a piece of the merge board, which shows what is selected and what goes with it.
class IMergeBackground
{
public:
    virtual ~IMergeBackground() = default;
    virtual void SetState(PieceAnimation state) = 0;
};

// Marks the tapped piece of the merge board and those that it can be merged with, until the next one is tapped.
class SelectPieceAnimation : public AnimationHandlerOf<Core::SelectPieceChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::SelectPiece; }
    void Fields(FieldList& f) override;
    void ReleaseLastPiece(GridView& grid);

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::SelectPieceChange> change) override;

private:
    void Mark(GridView& grid, Vector2Int coord, PieceAnimation state);
    static void SetBackgroundState(GridView& grid, Vector2Int coord, PieceAnimation state);

    PieceViewHandle _lastPiece;
    Pointers _lastHints;
    std::vector<Vector2Int> _lastHintsCoord;  // where the tiles are marked
    AssetRef<AudioPlayer> _selectPieceSFX;
};

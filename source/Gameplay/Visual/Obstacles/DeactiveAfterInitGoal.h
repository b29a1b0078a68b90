#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/PieceView.h"

namespace Core
{
class GridData;
}

// Shows that a piece has stopped releasing goal pieces.
class DeactivateAfterInitGoalHandler : public Component
{
public:
    virtual void Deactivate() = 0;
};

// On a piece that releases goal pieces when it goes: tells its handler once the board holds all that the goal needs.
// From then on the rules let no hit hurt the piece.
class DeactiveAfterInitGoal : public Component
{
public:
    bool IsDeactive = false;

    // All three are missing where pieces are shown without a board.
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnPieceSpawned();
    Task<> OnPieceDestroyed();
    void SetItemAnimState();
    bool IsItemActive() const;

    Ref<DeactivateAfterInitGoalHandler> _deactivateAfterInitGoalHandler;
    OptionalService<Core::GridData> _gridData;
    OptionalService<Topic<Core::PieceStateChange>> _pieceStateChange;
    OptionalService<Topic<Core::DoneTargetUpdate>> _doneTargetUpdate;
    Ref<PieceView> _pieceView;
};

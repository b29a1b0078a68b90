#pragma once
#include "Board/Level/GoalTracker.h"
#include "Gameplay/Pieces/PieceView.h"

// On a goal piece that stays on the board: plays its animation Deactive when the goal is met. One that is drawn anew
// afterwards shows the end of it at once.
class DeactiveAfterGoal : public Component
{
public:
    void Created() override;

private:
    void OnSpawned();
    void OnDoneTargetUpdate(int count);

    OptionalService<const Core::GoalTracker> _goals;  // none outside a level
    Ref<PieceView> _pieceView;
    bool _deActivated = false;  // until the view serves another piece
};

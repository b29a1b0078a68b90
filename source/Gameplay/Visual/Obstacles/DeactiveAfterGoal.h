#pragma once
#include "Gameplay/Pieces/PieceView.h"

// On a goal piece that stays on the board: plays its animation Deactive when the goal is met.
class DeactiveAfterGoal : public Component
{
public:
    void Created() override;

private:
    void OnDoneTargetUpdate(int count);

    Ref<PieceView> _pieceView;
    bool _deActivated = false;  // until the view serves another piece
};

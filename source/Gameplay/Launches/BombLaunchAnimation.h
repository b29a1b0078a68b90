#pragma once
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"
#include "Gameplay/Pieces/Effects/PeriodicShake.h"

// A bomb's blast pushes outward, one cell ahead of what it destroys. Two bombs at once shake the board.
class BombLaunchAnimation : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    Task<> Swell(GridView& grid, LaunchPointer launch, PieceViewHandle booster) const;

    float _speed = 12;                 // cells a second
    bool _playLaunchAnimation = true;  // off: it only blasts
    ShakeParams _shakeParams{.Duration = 0.45f, .Speed = 40, .Magnitude = 0.16f, .Delay = 0};
};

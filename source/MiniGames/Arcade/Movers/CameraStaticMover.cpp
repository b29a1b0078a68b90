#include "MiniGames/Arcade/Movers/CameraStaticMover.h"
#include "Engine/Motion/Tween.h"

void CameraStaticMover::ResetIt()
{
    _drift.Kill();
    Owner().SetPosition(_startPos);
    _drift = Move(Owner(), Direction, Speed,
        {.Curve = Linear, .Delay = double(Delay), .Loops = -1, .Loop = LoopKind::Onwards, .BySpeed = true});
}

#include "MiniGames/Arcade/Movers/ClimbingCamera.h"

void ClimbingCamera::LateUpdate()
{
    constexpr float LagSeconds = 0.25f;
    const float behind = _target->Position().Y + _lead - Owner().Position().Y;
    if (behind <= 0) return;
    const float share = 1 - std::exp(-float(_loop->Delta()) / LagSeconds);
    Owner().SetLocalPosition(Owner().LocalPosition() + Vector3{0, behind * share});
}

#include "Gameplay/Launches/LaserController.h"
#include "Engine/Motion/Tween.h"

void LaserController::Fields(FieldList& f) { f("_trail", _trail)("_duration", _duration); }

void LaserController::ResetTrail()
{
    _trail->SetActive(false);
    _trail->SetLocalPosition({});
}

Task<> LaserController::PlayLaser(Vector3 startPos, Vector3 endPos, CancelToken token)
{
    _trail->SetPosition(startPos);
    _trail->SetActive(true);
    co_await Move(*_trail, endPos, _duration).KillWith(token).Done();
}

#include "Gameplay/Launches/LaserController.h"
#include "Engine/Draw/Trail.h"
#include "Engine/Motion/Tween.h"

void LaserController::Fields(FieldList& f) { f.FIELDS(_trail, _duration, _fadeTime); }

void LaserController::ResetTrail()
{
    _trail->SetActive(false);
    _trail->SetLocalPosition({});
}

Task<> LaserController::PlayLaser(Vector3 startPos, Vector3 endPos, CancelToken token)
{
    _trail->SetPosition(startPos);
    _trail->SetActive(true);
    for (Trail* trail : _trail->AllInChildren<Trail>()) trail->Mark();
    co_await Move(*_trail, endPos, _duration).KillWith(token).Done();
}

Task<> LaserController::FadeAway()
{
    const CancelToken use = Owner().Use();
    Scale(*_trail, 0, _fadeTime).KillWith(use);
    co_await Delay(_fadeTime, use);
    Owner().Dispose();
}

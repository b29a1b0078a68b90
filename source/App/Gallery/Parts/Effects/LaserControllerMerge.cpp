#include "App/Gallery/Parts/Effects/LaserControllerMerge.h"
#include "Engine/Draw/Line.h"
#include "Engine/Motion/Tween.h"

Task<> LaserControllerMerge::PlayLaser(Vector3 start, Vector3 end, CancelToken until)
{
    if (_lineRenderer) _lineRenderer->Points.assign(2, _lineRenderer->Owner().World().Undo(start));
    _trail->SetPosition(start);
    _trail->SetActive(true);
    co_await Move(*_trail, end, _duration).Done(until);
}

void LaserControllerMerge::ResetTrail()
{
    _trail->SetActive(false);
    _trail->SetLocalPosition({});
}

void LaserControllerMerge::Fields(FieldList& f) { f.FIELDS(_trail, _lineRenderer, _duration); }

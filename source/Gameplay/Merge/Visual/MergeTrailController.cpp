#include "Gameplay/Merge/Visual/MergeTrailController.h"
#include "Engine/Data/Assets.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Template.h"
#include "Framework/Utility/CatmullRomCurve.h"

void MergeTrailController::Created()
{
    _needTrail->Subscribe(Life(), [this](const NeedTrailItem& flight) { PlayCurveMove(flight).Forget(); });
}

Task<> MergeTrailController::PlayCurveMove(NeedTrailItem flight)
{
    constexpr double FlightTime = 0.5;
    constexpr float Bend = 2;
    auto inside = [this](Vector3 pixel) { return Owner().World().Undo(Vector3{pixel.X, pixel.Y, 0}); };
    const auto way = CatmullRomCurve::GetTwoPointCurve(
        inside(flight.StartPosition), inside(flight.EndPosition), _random->Unit() > 0.5f, Bend);

    const Ref<SceneObject> trail = _endGameTrail->Copy(Owner().In(), Owner());
    trail->SetLocalPosition(way.front());
    co_await LocalFollow(*trail, {way.begin() + 1, way.end()}, FlightTime, {.Curve = InQuad}).Done(Life());
    trail->Destroy();
}

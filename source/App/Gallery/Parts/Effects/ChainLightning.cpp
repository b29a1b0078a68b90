#include "App/Gallery/Parts/Effects/ChainLightning.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Line.h"
#include "Engine/Motion/Tween.h"

Task<> ChainLightning::Show(SceneObject& movingObject, Vector3 destination, CancelToken token)
{
    co_await Frames(2, token);
    Owner().Get<Line>().SetEnabled(true);
    _pointObjects[1] = destination;
    while (movingObject.Exists() && Exists())
    {
        _pointObjects[0] = movingObject.Position();
        AnimateTwoPoints();
        co_await NextFrame(token);
    }
}

// Ten points tremble around the start, ten run from there towards the destination.
void ChainLightning::AnimateTwoPoints()
{
    constexpr int steps = 10;
    Line& line = Owner().Get<Line>();
    line.Points.resize(2 * steps);
    Vector3 start = _pointObjects[0];
    const Transform& place = Owner().World();  // the line counts from its object
    auto random = [this] { return _random->Next(MinRand, MaxRand); };
    for (int i = 0; i < 2; ++i)
        for (int j = 0; j < steps; ++j)
        {
            int index = i * steps + j;
            Vector3 to =
                start + (_pointObjects[i] - start) * (float(j) / steps) + Vector3(random(), random(), random());
            Vector3 from = line.Points[index] = place.Undo(start);
            Animate(line, 0, 1, LightningSpeed, [&line, index, from, way = place.Undo(to) - from](float part) {
                line.Points[index] = from + way * part;
            });
        }
}

#include "Engine/Motion/Course.h"
#include "Engine/Motion/ValueTween.h"
#include "Engine/Scene/Scene.h"

namespace
{
// Along a course that is made from the place where the target stands when the motion begins.
template <class Course> class CourseTween final : public TweenRun
{
public:
    using Make = std::function<Course(Vector3 start)>;
    CourseTween(
        SceneObject& target, Property property, double seconds, const MotionOptions& options, bool isOffset, Make make)
        : TweenRun(target, seconds, options), _property(target, property), _isOffset(isOffset), _make(std::move(make))
    {}

private:
    void Begin() override
    {
        _start = _property.GetVector();
        _course.emplace(_make(_start));
        _make = {};
        TweenRun::Begin();
        if (_options.From) Draw(0);
    }
    double Distance() const override
    {
        if constexpr (requires { _course->Length(); }) return _course->Length();
        else return 1;
    }
    void Draw(double share) override
    {
        Vector3 place = _course->At(_options.From ? 1 - share : share);
        if (_isOffset) place += _start;
        if (_options.Whole) place = {std::round(place.X), std::round(place.Y), std::round(place.Z)};
        _property.SetVector(place, _options.Only);
    }

    SceneProperty _property;
    Vector3 _start;
    bool _isOffset;
    Make _make;
    std::optional<Course> _course;
};

// A straight way with hops on it.
struct JumpCourse
{
    Vector3 From, To;
    float Height;
    int Jumps;
    Vector3 At(double share) const
    {
        if (share >= 1) return To;
        double hop = share * Jumps - std::floor(share * Jumps);
        return Lerp(From, To, float(share)) + Vector3(0, float(4 * hop * (1 - hop)) * Height);
    }
    double Length() const { return (To - From).Length(); }
};

Motion Jump(SceneObject& target, Property property, Vector3 to, float height, int jumps, double seconds,
    const MotionOptions& options)
{
    auto make = [=, relative = options.Relative](Vector3 start) {
        return JumpCourse{start, relative ? start + to : to, height, std::max(jumps, 1)};
    };
    return Play(
        target, std::make_shared<CourseTween<JumpCourse>>(target, property, seconds, options, false, make), options);
}

int Count(int swings, double seconds) { return std::max(2, int(std::lround(swings * seconds))); }
}  // namespace

Motion FollowPath(SceneObject& target, Property property, PathType type, std::vector<Vector3> points, double seconds,
    const MotionOptions& options)
{
    auto make = [points = std::move(points), relative = options.Relative, type](Vector3 start) {
        std::vector<Vector3> all{start};
        for (Vector3 point : points) all.push_back(relative ? start + point : point);
        return PathCourse(all, type);
    };
    return Play(target,
        std::make_shared<CourseTween<PathCourse>>(target, property, seconds, options, false, std::move(make)), options);
}

// Axes that are left alone count for no distance either.
static Parts PartsOn(Axes axes, Parts value)
{
    for (int i = 0; i < 3; ++i)
        if (!(int(axes) >> i & 1)) value[size_t(i)] = 0;
    return value;
}

Motion TweenProperty(SceneObject& target, Property which, Parts to, double seconds, MotionOptions options)
{
    SceneProperty property(target, which);
    if ((which == Property::Rotation || which == Property::LocalRotation) && !options.Relative && !options.Turns)
    {
        float now = property.Get()[2];
        to[2] = now + std::remainder(to[2] - now, 360.0f);
    }
    return PlayValue(
        target, PartsOn(options.Only, to), seconds, options,
        [property, only = options.Only] { return PartsOn(only, property.Get()); },
        [property, only = options.Only](const Parts& value) { property.Set(value, only); });
}

Motion Move(SceneObject& target, Vector3 to, double seconds, MotionOptions options)
{
    return TweenProperty(target, Property::Position, {to.X, to.Y, to.Z}, seconds, std::move(options));
}

Motion LocalMove(SceneObject& target, Vector3 to, double seconds, MotionOptions options)
{
    return TweenProperty(target, Property::LocalPosition, {to.X, to.Y, to.Z}, seconds, std::move(options));
}

Motion Scale(SceneObject& target, Vector3 to, double seconds, MotionOptions options)
{
    return TweenProperty(target, Property::Scale, {to.X, to.Y, to.Z}, seconds, std::move(options));
}

Motion Scale(SceneObject& target, float to, double seconds, MotionOptions options)
{
    return TweenProperty(target, Property::Scale, {to, to, to}, seconds, std::move(options));
}

Motion Rotate(SceneObject& target, float degrees, double seconds, MotionOptions options)
{
    return TweenProperty(target, Property::Rotation, {0, 0, degrees}, seconds, std::move(options));
}

Motion LocalRotate(SceneObject& target, float degrees, double seconds, MotionOptions options)
{
    return TweenProperty(target, Property::LocalRotation, {0, 0, degrees}, seconds, std::move(options));
}

Motion Slide(SceneObject& target, Vector2 to, double seconds, MotionOptions options)
{
    return TweenProperty(target, Property::Slide, {to.X, to.Y}, seconds, std::move(options));
}

Motion Follow(SceneObject& target, std::vector<Vector3> points, double seconds, MotionOptions options)
{
    return FollowPath(target, Property::Position, PathType::CatmullRom, std::move(points), seconds, options);
}

Motion LocalFollow(SceneObject& target, std::vector<Vector3> points, double seconds, MotionOptions options)
{
    return FollowPath(target, Property::LocalPosition, PathType::CatmullRom, std::move(points), seconds, options);
}

Motion Jump(SceneObject& target, Vector3 to, float height, int jumps, double seconds, MotionOptions options)
{
    return Jump(target, Property::Position, to, height, jumps, seconds, options);
}

Motion LocalJump(SceneObject& target, Vector3 to, float height, int jumps, double seconds, MotionOptions options)
{
    return Jump(target, Property::LocalPosition, to, height, jumps, seconds, options);
}

Motion Punch(SceneObject& target, Property property, Vector3 by, double seconds, int swings, float elasticity,
    MotionOptions options)
{
    options.Curve = Linear;  // the swings have curves of their own
    auto make = [=](Vector3) { return SwingCourse::Punch(by, Count(swings, seconds), elasticity); };
    return Play(
        target, std::make_shared<CourseTween<SwingCourse>>(target, property, seconds, options, true, make), options);
}

Motion Shake(SceneObject& target, Property property, Vector3 strength, double seconds, int swings, float randomness,
    bool fadesOut, MotionOptions options)
{
    options.Curve = Linear;
    auto make = [=, seed = target.In().Get<Motions>().NextSeed()](Vector3) {
        return SwingCourse::Shake(strength, Count(swings, seconds), randomness, fadesOut, seed);
    };
    return Play(
        target, std::make_shared<CourseTween<SwingCourse>>(target, property, seconds, options, true, make), options);
}

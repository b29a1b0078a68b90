#pragma once
#include "Engine/Data/Names.h"
#include "Engine/Motion/SceneProperty.h"
#include "Engine/Motion/TweenRun.h"

// The ways that are no straight line. Each is laid when the motion begins and then only looked up.

enum class PathType : uint8_t { Linear, CatmullRom };  // straight from point to point; one smooth line
const NameTable& NamesOf(PathType);

// Through points, at an even pace.
class PathCourse
{
public:
    PathCourse(const std::vector<Vector3>& through, PathType type);  // the first one is where it starts
    Vector3 At(double share) const;
    double Length() const { return _reached.back(); }

private:
    std::vector<Vector3> _points;  // of a smooth line, ten for each stretch between two given ones
    std::vector<double> _reached;  // length of the way up to each
};

// What Follow and LocalFollow do along a smooth line.
Motion FollowPath(SceneObject& target, Property property, PathType type, std::vector<Vector3> points, double seconds,
    const MotionOptions& options);

// Offsets from the place of rest, each reached in the same time; it starts and ends at rest.
class SwingCourse
{
public:
    static SwingCourse Punch(Vector3 by, int swings, float elasticity);
    static SwingCourse Shake(Vector3 strength, int swings, float randomness, bool fadesOut, uint32_t seed);
    Vector3 At(double share) const;

private:
    std::vector<Vector3> _offsets;
};

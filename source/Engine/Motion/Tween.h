#pragma once
#include "Engine/Base/Colour.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Motion/Moved.h"

class Renderer;
class SceneObject;

enum class LoopKind : uint8_t { Restart, BackAndForth, Onwards };  // Onwards: each loop begins where the last one ended
enum class Axes : uint8_t { X = 1, Y = 2, XY = 3, Z = 4, XZ = 5, YZ = 6, All = 7 };

struct MotionOptions
{
    Ease Curve = OutQuad;
    double Delay = 0;  // the start value is taken when it is over
    int Loops = 1;     // below 0: endless
    LoopKind Loop = LoopKind::Restart;
    Axes Only = Axes::All;  // the others are left alone
    bool Relative = false;  // the end value counts from the start value
    bool From = false;      // jumps to the given value and moves back
    bool BySpeed = false;   // the seconds are units a second
    bool Unscaled = false;  // real time
    bool Whole = false;     // whole units only
    bool Turns = false;     // rotations: all the way, not the shorter way round
    bool ByHand = false;    // moved by SetPlace alone
};

// Each answers its motion; it begins where the target stands and ends with the target.
Motion Move(SceneObject& target, Vector3 to, double seconds, MotionOptions options = {});
Motion LocalMove(SceneObject& target, Vector3 to, double seconds, MotionOptions options = {});
Motion Scale(SceneObject& target, Vector3 to, double seconds, MotionOptions options = {});
Motion Scale(SceneObject& target, float to, double seconds, MotionOptions options = {});
Motion Rotate(SceneObject& target, float degrees, double seconds, MotionOptions options = {});
Motion LocalRotate(SceneObject& target, float degrees, double seconds, MotionOptions options = {});
Motion Slide(SceneObject& target, Vector2 to, double seconds, MotionOptions options = {});  // a rectangle, by anchors

// Along a smooth line through all the points, at an even pace before the curve is applied.
Motion Follow(SceneObject& target, std::vector<Vector3> points, double seconds, MotionOptions options = {});
Motion LocalFollow(SceneObject& target, std::vector<Vector3> points, double seconds, MotionOptions options = {});
Motion Jump(SceneObject& target, Vector3 to, float height, int jumps, double seconds, MotionOptions options = {});
Motion LocalJump(SceneObject& target, Vector3 to, float height, int jumps, double seconds, MotionOptions options = {});

// Rotations are the Z of a vector, in degrees. Fade is that of a group when the object has one.
enum class Property : uint8_t {
    Position,
    LocalPosition,
    Rotation,
    LocalRotation,
    Scale,
    Slide,
    Tint,
    Glow,
    Fade,
    FadeRenderer,
    Fill,
    ShadowTint,
    ShadowDistance
};

// Swing about the place where the target stands and end there. Swings are counted by the second.
// Elasticity, 0 to 1: how far it swings beyond its place.
Motion Punch(SceneObject& target, Property property, Vector3 by, double seconds, int swings = 10, float elasticity = 1,
    MotionOptions options = {});
// Randomness in degrees: how far a swing may turn away from the line of the last one.
Motion Shake(SceneObject& target, Property property, Vector3 strength, double seconds, int swings = 10,
    float randomness = 90, bool fadesOut = true, MotionOptions options = {});

Motion Tint(Renderer& target, Colour to, double seconds, MotionOptions options = {});
Motion Glow(Renderer& target, Colour to, double seconds, MotionOptions options = {});
Motion Fade(Renderer& target, float to, double seconds, MotionOptions options = {});
Motion Fade(IFades& target, float to, double seconds, MotionOptions options = {});
Motion Fill(IFills& target, float to, double seconds, MotionOptions options = {});

// Any value: "set" is called with every step and ends with "owner".
Motion Animate(
    Object& owner, float from, float to, double seconds, std::function<void(float)> set, MotionOptions options = {});

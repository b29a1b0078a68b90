#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class Pointer;
class Screen;

// Counter-clockwise, each an eighth of the circle.
enum class SwipeDirection : uint8_t { Right, UpRight, Up, UpLeft, Left, DownLeft, Down, DownRight };

// Tells of swipes anywhere on the screen, when the finger is lifted.
class SwipeRecognizer : public Component
{
public:
    Topic<SwipeDirection> Swiped;
    bool IsSwiping() const { return _start.has_value(); }

    void Update() override;
    void Fields(FieldList& f) override;

private:
    float _minimumLength = 1, _maximumLength = 10;  // centimetres

    Service<Pointer> _pointer;
    Service<Screen> _screen;
    std::optional<Vector2> _start;  // in pixels, while the finger is down
};

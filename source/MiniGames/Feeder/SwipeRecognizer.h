#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class MiniGameFrame;
class Pointer;
class Screen;

// Counter-clockwise, each an eighth of the circle.
enum class SwipeDirection : uint8_t { Right, UpRight, Up, UpLeft, Left, DownLeft, Down, DownRight };

// Tells of swipes anywhere on the screen, when the finger is lifted; of none beside the question whether to leave.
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
    Service<const MiniGameFrame> _frame;
    std::optional<Vector2> _start;  // in pixels, while the finger is down
};

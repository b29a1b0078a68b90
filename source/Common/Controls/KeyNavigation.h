#pragma once
#include "Engine/Scene/Scene.h"

class Pointer;
class Rectangle;

// Lets keys work the interface: arrows move a ring from control to control, and the submit key presses the one in the
// ring. The ring appears with the first arrow and goes with the next touch. A service.
class KeyNavigation : public Object, public ITick
{
public:
    explicit KeyNavigation(Scope& project);

    void Hold(Vector2 direction);  // of the arrows that are down now; none when all are up
    void Tab(bool backwards);      // to the next control in reading order; a field takes the keyboard at once
    void Submit();
    SceneObject* Selected() const { return _selected.Get(); }
    const SceneObject* ControlAt(Vector2 pixel) const;  // the button, switch or field that a touch there would work

    void Tick() override;

private:
    static constexpr double RepeatDelay = 0.5, RepeatInterval = 0.1;  // real seconds

    void Move();
    void Select(Rectangle& control);
    bool IsReachable(const SceneObject& control) const;
    void ShowRing();

    Scope& _project;
    Pointer& _pointer;
    Ref<SceneObject> _selected;
    Ref<Rectangle> _ring;  // made when it is first needed
    Vector2 _direction;
    double _nextMove = 0;
    bool _isOwnPress = false;
};

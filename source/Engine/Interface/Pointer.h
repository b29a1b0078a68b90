#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Scene/Scene.h"
#include <deque>

union SDL_Event;
class Screen;

// The one finger or mouse that plays, and what it touches. What happened since the last frame is told at the start of
// the next one; a press and its release never in the same frame, so that no tap is lost. What it answers itself is told
// of fingers and the left button.
class Pointer : public Object
{
public:
    Pointer(FrameLoop& loop, Screen& screen);

    Vector2 Position() const { return Left().Position; }  // stays where it was released
    bool IsDown() const { return Left().IsDown; }
    bool WentDown() const { return _wentDown; }  // in this frame
    bool WentUp() const { return _wentUp; }      // a press that was broken off does not
    int Touches() const
    {
        return int(std::ranges::count_if(_fingers, [](int64_t id) { return id != NoFinger; }));
    }
    bool BackPressed() const { return _wentBack; }

    // Told when the finger takes something up: it may keep still while the player thinks, and holds it until it leaves.
    void Hold() { _isHolding = IsDown(); }

    // Quick taps that go on at one place were meant for what lay there before: what has come since takes none of them
    // for a second. Then whoever still taps has seen it. Two buttons side by side may be tapped as quickly as one.
    bool IsLateTap(Vector2 pixel) const;  // one there, now, presses no button; who reads the pointer itself may ask

    // Told when the same button has got another meaning: it counts as one that has just come. A press that is under way
    // was not meant for that either.
    void EndTaps() { _lastMeant.On = StateOf(PointerButton::Left).Clickable = {}; }

    // Everything touchable there, topmost first, interface and world together.
    std::vector<SceneObject*> HitAll(Vector2 pixel) const;

    void Press(Vector2 pixel, PointerButton button = PointerButton::Left);
    void MoveTo(Vector2 pixel);
    void Release(PointerButton button = PointerButton::Left);
    void PressBack();
    void Turn(Vector2 wheel, Vector2 pixel);
    void LoseFocus();                                      // ends press and drag without a click
    void Handle(const SDL_Event& event);                   // what the window receives
    Vector2 PixelOf(uint32_t window, int x, int y) const;  // of a place of the mouse

private:
    enum class Kind : uint8_t { Press, Move, Release, Abandon, Wheel, Back };
    struct Input
    {
        Kind What;
        Vector2 Place, Wheel;
        PointerButton Button = PointerButton::Left;
    };
    struct ButtonState
    {
        explicit ButtonState(PointerButton button) : Button(button) {}

        const PointerButton Button;
        bool IsDown = false, IsDragging = false;
        Vector2 Position, PressedAt;
        Ref<SceneObject> Pressed, Clickable, Draggable, LastPressed;
        double LastPressTime = -1;
        int Clicks = 0;
    };
    static constexpr int64_t NoFinger = -1;

    void Step();
    void BeginPress(ButtonState& button, Vector2 at);
    void MoveAll(Vector2 to);
    void MovePressed(ButtonState& button, Vector2 to);
    void EndPress(ButtonState& button, bool mayClick);
    void Hover(SceneObject* over);
    SceneObject* TopAt(Vector2 pixel) const;
    void RememberTap(Vector2 at);
    template <class Handler>
    void Send(
        const Ref<SceneObject>& to, void (Handler::*hook)(PointerEvent&), const ButtonState& by, Vector2 moved = {});
    ButtonState& StateOf(PointerButton button) { return _buttons[size_t(button)]; }
    const ButtonState& Left() const { return _buttons.front(); }
    bool IsAnyDown() const { return std::ranges::any_of(_buttons, &ButtonState::IsDown); }
    bool AreFingersLost() const;
    void HandleFinger(const SDL_Event& event);
    void HandleMouse(const SDL_Event& event);

    FrameLoop& _loop;
    Screen& _screen;
    std::deque<Input> _inputs;
    std::vector<int64_t> _fingers;  // each keeps its place; only the one in the first acts
    double _touchTime = 0;          // when that one was last heard of
    std::array<ButtonState, 3> _buttons{
        ButtonState(PointerButton::Left), ButtonState(PointerButton::Right), ButtonState(PointerButton::Middle)};
    bool _wentDown = false, _wentUp = false, _wentBack = false;
    bool _isHolding = false;
    double _releaseTime = -1;
    Ref<SceneObject> _hovered;

    struct Tap
    {
        Ref<SceneObject> On;  // the button, unless it has gone or got another meaning
        bool WasOnButton = false;
        Vector2 At;
        double Time = -1;
        std::vector<Ref<SceneObject>> Seen;  // all that could be touched then
    };
    Tap _lastMeant;  // the last tap that was not late
};

#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/Image.h"
#include <SDL.h>

namespace
{
constexpr double DoubleClickTime = 0.3;
constexpr float DragCentimetres = 0.1f;
constexpr double QuickTapTime = 0.35;  // seconds from a release to the next press
constexpr double UnseenTime = 1;       // seconds after which quick taps press what has come under them
constexpr float SamePlaceCentimetres = 1;

template <class Handler> bool Handles(const SceneObject& object)
{
    return std::ranges::any_of(object.All<Component>(),
        [](Component* component) { return component->IsActive() && dynamic_cast<Handler*>(component); });
}

// The object itself or its nearest parent that has such a handler.
template <class Handler> SceneObject* HandlerOf(SceneObject* object)
{
    while (object && !Handles<Handler>(*object)) object = object->Parent();
    return object;
}

bool MovesAlong(const SceneObject& object, Vector2 way)
{
    return std::ranges::none_of(object.All<Component>(), [way](Component* component) {
        const auto* list = component->IsActive() ? dynamic_cast<IPointerDragAlong*>(component) : nullptr;
        return list && !list->MovesAlong(way);
    });
}

// A swipe across a list is meant for the pager around it.
SceneObject* DraggedAlong(Vector2 way, SceneObject* nearest)
{
    SceneObject* object = nearest;
    while (object && !MovesAlong(*object, way)) object = HandlerOf<IPointerDrag>(object->Parent());
    return object ? object : nearest;
}

bool IsTouched(const Screen::Item& item, Vector2 pixel)
{
    if (!item.Clip.Contains(pixel) || item.Place.Scale() == 0) return false;  // or scaled to nothing
    const auto* touchable = dynamic_cast<const ITouchable*>(item.Of);
    return touchable && touchable->Touches(item.Place.Undo(pixel));
}
}  // namespace

Pointer::Pointer(FrameLoop& loop, Screen& screen) : _loop(loop), _screen(screen)
{
    loop.Every(FrameLoop::Hook::Input, Life(), [this] { Step(); });
}

std::vector<SceneObject*> Pointer::HitAll(Vector2 pixel) const
{
    std::vector<SceneObject*> hits;
    const auto& items = _screen.Arrange();
    for (size_t i = items.size(); i-- > 0;)
    {
        if (!IsTouched(items[i], pixel)) continue;
        SceneObject& object = items[i].Of->Owner();
        const auto* canvas = object.FindInParents<Canvas>();
        if ((canvas && !canvas->TakesPointer) || Group::LetsThrough(object)) continue;
        if (std::ranges::find(hits, &object) == hits.end()) hits.push_back(&object);
    }
    return hits;
}

SceneObject* Pointer::TopAt(Vector2 pixel) const
{
    const auto hits = HitAll(pixel);
    return hits.empty() ? nullptr : hits.front();
}

void Pointer::RememberTap(Vector2 at)
{
    SceneObject* clickable = HandlerOf<IPointerClick>(TopAt(at));
    _lastMeant = {clickable, clickable != nullptr, at, _loop.RealTime(), {}};
    for (const Screen::Item& item : _screen.Arrange())
        if (dynamic_cast<const ITouchable*>(item.Of)) _lastMeant.Seen.emplace_back(item.Of->Owner());
}

bool Pointer::IsLateTap(Vector2 pixel) const
{
    const Tap& last = _lastMeant;
    const double now = _loop.RealTime();
    if (now - _releaseTime >= QuickTapTime || now - last.Time >= UnseenTime) return false;
    if ((pixel - last.At).Length() >= SamePlaceCentimetres * _screen.PixelsPerCentimetre()) return false;

    const SceneObject* clickable = HandlerOf<IPointerClick>(TopAt(pixel));
    if (clickable && last.On.Get() == clickable) return false;
    const bool isInPlace = last.On && last.On.Get() == HandlerOf<IPointerClick>(TopAt(last.At));
    if (last.WasOnButton && !isInPlace) return true;  // whatever lies there now has come, or lay behind it
    auto isPartOfIt = [&](const Ref<SceneObject>& seen) { return HandlerOf<IPointerClick>(seen.Get()) == clickable; };
    return clickable && std::ranges::none_of(last.Seen, isPartOfIt);
}

// ---- what comes in ----

void Pointer::Press(Vector2 pixel, PointerButton button) { _inputs.push_back({Kind::Press, pixel, {}, button}); }
void Pointer::Release(PointerButton button) { _inputs.push_back({Kind::Release, {}, {}, button}); }

// The end of a touch may never be told when the desktop has taken it for a gesture: it must not shut out the next one.
void Pointer::LoseFocus()
{
    _fingers.clear();
    _inputs.push_back({Kind::Abandon, {}, {}});
}

void Pointer::PressBack() { _inputs.push_back({Kind::Back, {}, {}}); }
void Pointer::Turn(Vector2 wheel, Vector2 pixel) { _inputs.push_back({Kind::Wheel, pixel, wheel}); }

void Pointer::MoveTo(Vector2 pixel)
{
    if (!_inputs.empty() && _inputs.back().What == Kind::Move) _inputs.back().Place = pixel;
    else _inputs.push_back({Kind::Move, pixel, {}});
}

// The desktop may take touches for a gesture and tell no end of them. Fingers that really rest on the screen tremble,
// but not on every screen: one that holds something gets more time.
bool Pointer::AreFingersLost() const
{
    const double silence = _isHolding ? 10 : 1;  // seconds
    return Touches() > 0 && _loop.RealTime() - _touchTime > silence;
}

void Pointer::HandleFinger(const SDL_Event& event)
{
    const bool isDown = event.type == SDL_FINGERDOWN;
    const int64_t id = event.tfinger.fingerId;
    const bool isMouseDown = Touches() == 0 && IsAnyDown();  // it gives way
    const bool isAnew = std::ranges::count(_fingers, id) > 0;
    if (isDown && (isMouseDown || isAnew || AreFingersLost())) LoseFocus();

    const Kind what = isDown ? Kind::Press : event.type == SDL_FINGERUP ? Kind::Release : Kind::Move;
    const Vector2 pixel = _screen.Size() * Vector2{event.tfinger.x, 1 - event.tfinger.y};
    auto place = std::ranges::find(_fingers, what == Kind::Press ? NoFinger : id);
    if (place == _fingers.end())
    {
        if (what != Kind::Press) return;
        place = _fingers.insert(_fingers.end(), NoFinger);
    }
    *place = what == Kind::Release ? NoFinger : id;
    if (place != _fingers.begin()) return;
    _touchTime = _loop.RealTime();
    if (what == Kind::Press) Press(pixel);
    else MoveTo(pixel);
    if (what == Kind::Release) Release();
}

// Windows count in points, which may be larger than pixels.
Vector2 Pointer::PixelOf(uint32_t window, int x, int y) const
{
    const Vector2 size = _screen.Size();
    int width = 0, height = 0;
    if (SDL_Window* from = SDL_GetWindowFromID(window)) SDL_GetWindowSize(from, &width, &height);
    if (width <= 0 || height <= 0) return {float(x), size.Y - float(y)};
    return {float(x) * size.X / float(width), size.Y - float(y) * size.Y / float(height)};
}

void Pointer::HandleMouse(const SDL_Event& event)
{
    if (event.type == SDL_MOUSEBUTTONDOWN && event.button.which != SDL_TOUCH_MOUSEID && AreFingersLost()) LoseFocus();
    if (Touches() > 0) return;
    if (event.type == SDL_MOUSEMOTION && event.motion.which != SDL_TOUCH_MOUSEID)
        MoveTo(PixelOf(event.motion.windowID, event.motion.x, event.motion.y));
    if (event.type == SDL_MOUSEWHEEL && event.wheel.which != SDL_TOUCH_MOUSEID)
    {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        // In a wide window lists stand in the middle: beside one, the wheel turns it too.
        const float middle = _screen.Size().X / 2, reach = Canvas::ScaleOn(_screen.Size()) * Canvas::Width * 0.4f;
        const Vector2 pixel = PixelOf(event.wheel.windowID, x, y);
        Turn({event.wheel.preciseX, event.wheel.preciseY},
            {std::clamp(pixel.X, middle - reach, middle + reach), pixel.Y});
    }
    const bool isButton = event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP;
    if (!isButton || event.button.which == SDL_TOUCH_MOUSEID) return;
    static const std::map<int, PointerButton> Buttons = {{SDL_BUTTON_LEFT, PointerButton::Left},
        {SDL_BUTTON_RIGHT, PointerButton::Right}, {SDL_BUTTON_MIDDLE, PointerButton::Middle}};
    const auto button = Buttons.find(event.button.button);
    if (button == Buttons.end()) return;
    if (event.type == SDL_MOUSEBUTTONUP) return Release(button->second);
    Press(PixelOf(event.button.windowID, event.button.x, event.button.y), button->second);
}

void Pointer::Handle(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: HandleFinger(event); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEMOTION:
    case SDL_MOUSEWHEEL: HandleMouse(event); break;
    case SDL_KEYDOWN:
        if (!event.key.repeat && (event.key.keysym.sym == SDLK_AC_BACK || event.key.keysym.sym == SDLK_ESCAPE))
            PressBack();
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) LoseFocus();
        break;
    default: break;
    }
}

// ---- what is told ----

void Pointer::Step()
{
    _wentDown = _wentUp = _wentBack = false;
    for (bool hasTurned = false; !_inputs.empty();)
    {
        const Input input = _inputs.front();
        const bool turns = input.What == Kind::Press || input.What == Kind::Release || input.What == Kind::Abandon;
        if (turns && std::exchange(hasTurned, true)) return;  // the rest is told in the next frame
        if (input.What == Kind::Move && _wentDown) return;    // or the press would be reported at the moved position
        _inputs.pop_front();
        switch (input.What)
        {
        case Kind::Press: BeginPress(StateOf(input.Button), input.Place); break;
        case Kind::Move: MoveAll(input.Place); break;
        case Kind::Release: EndPress(StateOf(input.Button), true); break;
        case Kind::Abandon:
            for (ButtonState& button : _buttons) EndPress(button, false);
            break;
        case Kind::Back: _wentBack = true; break;
        case Kind::Wheel:
            if (SceneObject* over = HandlerOf<IPointerScroll>(TopAt(input.Place)))
                Send(*over, &IPointerScroll::PointerScroll, Left(), input.Wheel);
            break;
        }
    }
}

template <class Handler>
void Pointer::Send(
    const Ref<SceneObject>& to, void (Handler::*hook)(PointerEvent&), const ButtonState& by, Vector2 moved)
{
    if (!to) return;
    PointerEvent event{by.Position, moved, by.Clicks, by.IsDragging ? by.Draggable.Get() : by.Pressed.Get(), by.Button};
    for (Component* component : to->All<Component>())  // the components' memory stays until the frame ends
    {
        auto* handler = component->IsActive() ? dynamic_cast<Handler*>(component) : nullptr;
        if (!handler) continue;
        if (by.Button != PointerButton::Left && !dynamic_cast<IPointerAnyButton*>(component)) continue;
        try
        {
            (handler->*hook)(event);
        }
        catch (...)
        {
            Log::Exception(std::current_exception(), component->Owner().Name);
        }
    }
}

void Pointer::BeginPress(ButtonState& button, Vector2 at)
{
    EndPress(button, false);
    const bool isLate = IsLateTap(at);
    button.IsDown = true;
    if (button.Button == PointerButton::Left) _wentDown = true;
    button.Position = button.PressedAt = at;

    SceneObject* over = TopAt(at);
    SceneObject* tapped = isLate && HandlerOf<IPointerClick>(over) ? nullptr : over;
    button.Clickable = HandlerOf<IPointerClick>(tapped);
    if (!isLate) RememberTap(at);
    button.Draggable = HandlerOf<IPointerDrag>(over);
    SceneObject* pressed = HandlerOf<IPointerDown>(tapped);
    if (!pressed) pressed = button.Clickable.Get();
    button.Pressed = pressed;

    const double now = _loop.RealTime();
    const bool isNext = pressed && button.LastPressed == pressed && now - button.LastPressTime < DoubleClickTime;
    button.Clicks = isNext ? button.Clicks + 1 : 1;
    button.LastPressed = button.Pressed;
    button.LastPressTime = now;

    Hover(over);
    Send(button.Pressed, &IPointerDown::PointerDown, button);
    Send(button.Draggable, &IPointerDragReady::PointerDragReady, button);
}

void Pointer::MoveAll(Vector2 to)
{
    Hover(TopAt(to));  // a mouse also points without pressing
    for (ButtonState& button : _buttons)
        if (button.IsDown && !(to == button.Position)) MovePressed(button, to);
}

void Pointer::MovePressed(ButtonState& button, Vector2 to)
{
    const Vector2 moved = to - std::exchange(button.Position, to);
    const float threshold = DragCentimetres * _screen.PixelsPerCentimetre();
    if (!button.IsDragging && button.Draggable && (to - button.PressedAt).Length() > threshold)
    {
        SceneObject* dragged = DraggedAlong(to - button.PressedAt, button.Draggable.Get());
        if (!(button.Draggable == dragged))
        {
            button.Draggable = dragged;
            Send(button.Draggable, &IPointerDragReady::PointerDragReady, button);
        }
        if (!(button.Pressed == button.Draggable))  // a list takes the finger from its button
        {
            Send(button.Pressed, &IPointerUp::PointerUp, button);
            button.Pressed = {};
            button.Clickable = {};
        }
        button.IsDragging = true;
        Send(button.Draggable, &IPointerDragBegin::PointerDragBegin, button, moved);
    }
    if (button.IsDragging) Send(button.Draggable, &IPointerDrag::PointerDrag, button, moved);
}

void Pointer::EndPress(ButtonState& button, bool mayClick)
{
    if (!button.IsDown) return;
    button.IsDown = false;
    if (button.Button == PointerButton::Left)
    {
        _wentUp = mayClick;
        if (mayClick && !button.IsDragging) _releaseTime = _loop.RealTime();  // else no tap, or it ended long ago
        _isHolding = false;
    }

    SceneObject* over = TopAt(button.Position);
    const Ref<SceneObject> dropTarget = button.IsDragging ? HandlerOf<IPointerDrop>(over) : nullptr;
    const bool isOverClickable = button.Clickable && HandlerOf<IPointerClick>(over) == button.Clickable.Get();
    Send(button.Pressed, &IPointerUp::PointerUp, button);
    if (mayClick && isOverClickable) Send(button.Clickable, &IPointerClick::PointerClick, button);
    if (button.IsDragging)
    {
        Send(dropTarget, &IPointerDrop::PointerDrop, button);
        Send(button.Draggable, &IPointerDragEnd::PointerDragEnd, button);
    }
    button.IsDragging = false;
    if (button.Button == PointerButton::Left) Hover(nullptr);  // a lifted finger leaves everything
    button.Pressed = button.Clickable = button.Draggable = {};
}

void Pointer::Hover(SceneObject* over)
{
    while (over && !Handles<IPointerEnter>(*over) && !Handles<IPointerExit>(*over)) over = over->Parent();
    if (_hovered.Get() == over) return;
    Send(std::exchange(_hovered, over), &IPointerExit::PointerExit, Left());
    Send(_hovered, &IPointerEnter::PointerEnter, Left());
}

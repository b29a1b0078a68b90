#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/Image.h"
#include <SDL.h>

namespace
{
constexpr double DoubleClickTime = 0.3;
constexpr float DragCentimetres = 0.1f;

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

// ---- what comes in ----

void Pointer::Press(Vector2 pixel) { _inputs.push_back({Kind::Press, pixel, {}}); }
void Pointer::Release() { _inputs.push_back({Kind::Release, {}, {}}); }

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

void Pointer::HandleFinger(const SDL_Event& event)
{
    const bool isDown = event.type == SDL_FINGERDOWN;
    if (isDown && Touches() == 0 && _isDown) LoseFocus();  // the mouse gives way

    const int64_t id = event.tfinger.fingerId;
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
    if (!isButton || event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
    if (event.type == SDL_MOUSEBUTTONDOWN) Press(PixelOf(event.button.windowID, event.button.x, event.button.y));
    else Release();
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
        case Kind::Press: BeginPress(input.Place); break;
        case Kind::Move: MovePressed(input.Place); break;
        case Kind::Release: EndPress(true); break;
        case Kind::Abandon: EndPress(false); break;
        case Kind::Back: _wentBack = true; break;
        case Kind::Wheel:
            if (SceneObject* over = HandlerOf<IPointerScroll>(TopAt(input.Place)))
                Send(*over, &IPointerScroll::PointerScroll, input.Wheel);
            break;
        }
    }
}

template <class Handler>
void Pointer::Send(const Ref<SceneObject>& to, void (Handler::*hook)(PointerEvent&), Vector2 moved)
{
    if (!to) return;
    PointerEvent event{_position, moved, _clicks, _isDragging ? _draggable.Get() : _pressed.Get()};
    for (Component* component : to->All<Component>())  // the components' memory stays until the frame ends
    {
        auto* handler = component->IsActive() ? dynamic_cast<Handler*>(component) : nullptr;
        if (!handler) continue;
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

void Pointer::BeginPress(Vector2 at)
{
    if (_isDown) EndPress(false);
    _isDown = _wentDown = true;
    _position = _pressedAt = at;

    SceneObject* over = TopAt(at);
    _clickable = HandlerOf<IPointerClick>(over);
    _draggable = HandlerOf<IPointerDrag>(over);
    SceneObject* pressed = HandlerOf<IPointerDown>(over);
    if (!pressed) pressed = _clickable.Get();
    _pressed = pressed;

    const double now = _loop.RealTime();
    const bool isNext = _pressed && _pressed == _lastPressed && now - _lastPressTime < DoubleClickTime;
    _clicks = isNext ? _clicks + 1 : 1;
    _lastPressed = _pressed;
    _lastPressTime = now;

    Hover(over);
    Send(_pressed, &IPointerDown::PointerDown);
    Send(_draggable, &IPointerDragReady::PointerDragReady);
}

void Pointer::MovePressed(Vector2 to)
{
    if (!_isDown) return Hover(TopAt(to));  // a mouse points without pressing
    if (to == _position) return;
    const Vector2 moved = to - std::exchange(_position, to);
    Hover(TopAt(to));

    const float threshold = DragCentimetres * _screen.PixelsPerCentimetre();
    if (!_isDragging && _draggable && (to - _pressedAt).Length() > threshold)
    {
        SceneObject* dragged = DraggedAlong(to - _pressedAt, _draggable.Get());
        if (!(_draggable == dragged))
        {
            _draggable = dragged;
            Send(_draggable, &IPointerDragReady::PointerDragReady);
        }
        if (!(_pressed == _draggable))  // a list takes the finger from its button
        {
            Send(_pressed, &IPointerUp::PointerUp);
            _pressed = {};
            _clickable = {};
        }
        _isDragging = true;
        Send(_draggable, &IPointerDragBegin::PointerDragBegin, moved);
    }
    if (_isDragging) Send(_draggable, &IPointerDrag::PointerDrag, moved);
}

void Pointer::EndPress(bool mayClick)
{
    if (!_isDown) return;
    _isDown = false;
    _wentUp = true;

    SceneObject* over = TopAt(_position);
    const Ref<SceneObject> dropTarget = _isDragging ? HandlerOf<IPointerDrop>(over) : nullptr;
    const bool isOverClickable = _clickable && HandlerOf<IPointerClick>(over) == _clickable.Get();
    Send(_pressed, &IPointerUp::PointerUp);
    if (mayClick && isOverClickable) Send(_clickable, &IPointerClick::PointerClick);
    if (_isDragging)
    {
        Send(dropTarget, &IPointerDrop::PointerDrop);
        Send(_draggable, &IPointerDragEnd::PointerDragEnd);
    }
    _isDragging = false;
    Hover(nullptr);
    _pressed = _clickable = _draggable = {};
}

void Pointer::Hover(SceneObject* over)
{
    while (over && !Handles<IPointerEnter>(*over) && !Handles<IPointerExit>(*over)) over = over->Parent();
    if (_hovered.Get() == over) return;
    Send(std::exchange(_hovered, over), &IPointerExit::PointerExit);
    Send(_hovered, &IPointerEnter::PointerEnter);
}

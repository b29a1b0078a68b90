#pragma once
#include "Engine/Base/Vector.h"
#include <cstdint>

class SceneObject;

enum class PointerButton : uint8_t { Left, Right, Middle };  // of a mouse; a finger is the left one

// Places are pixels from the lower left.
struct PointerEvent
{
    Vector2 Position;
    Vector2 Moved;  // since the last event; the turns of the wheel for Scroll
    int Clicks = 0;
    SceneObject* Pressed = nullptr;  // what took the press; while dragging, what is dragged
    PointerButton Button = PointerButton::Left;
};

// What may be touched: interface and world mix in drawing order.
struct ITouchable
{
    virtual bool Touches(Vector2 inside) const = 0;  // in units of its object

protected:
    ~ITouchable() = default;
};

// Components that derive from these are told. An event goes to the topmost object under the pointer, or to its nearest
// parent that has a handler of this kind, there to all of them in component order.
// clang-format off
struct IPointerDown { virtual void PointerDown(PointerEvent& event) = 0; protected: ~IPointerDown() = default; };
struct IPointerUp { virtual void PointerUp(PointerEvent& event) = 0; protected: ~IPointerUp() = default; };
struct IPointerClick { virtual void PointerClick(PointerEvent& event) = 0; protected: ~IPointerClick() = default; };
struct IPointerEnter { virtual void PointerEnter(PointerEvent& event) = 0; protected: ~IPointerEnter() = default; };
struct IPointerExit { virtual void PointerExit(PointerEvent& event) = 0; protected: ~IPointerExit() = default; };
// Pressed: a drag may follow.
struct IPointerDragReady { virtual void PointerDragReady(PointerEvent& event) = 0; protected: ~IPointerDragReady() = default; };
struct IPointerDragBegin { virtual void PointerDragBegin(PointerEvent& event) = 0; protected: ~IPointerDragBegin() = default; };
struct IPointerDrag { virtual void PointerDrag(PointerEvent& event) = 0; protected: ~IPointerDrag() = default; };
struct IPointerDragEnd { virtual void PointerDragEnd(PointerEvent& event) = 0; protected: ~IPointerDragEnd() = default; };
// A list that moves one way only: it leaves the others to a list around it.
struct IPointerDragAlong { virtual bool MovesAlong(Vector2 way) const = 0; protected: ~IPointerDragAlong() = default; };
struct IPointerDrop { virtual void PointerDrop(PointerEvent& event) = 0; protected: ~IPointerDrop() = default; };
struct IPointerScroll { virtual void PointerScroll(PointerEvent& event) = 0; protected: ~IPointerScroll() = default; };
// Who derives from this as well is told of every button of a mouse, all others only of the left one.
struct IPointerAnyButton { protected: ~IPointerAnyButton() = default; };
// clang-format on

#pragma once
#include "Engine/Draw/Fonts.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/HitArea.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Motion/Motions.h"
#include <gtest/gtest.h>

// Writes down every event its object gets.
class Recorder : public Component,
                 public IPointerDown,
                 public IPointerUp,
                 public IPointerClick,
                 public IPointerDrag,
                 public IPointerDragBegin,
                 public IPointerDragEnd,
                 public IPointerDrop
{
public:
    static inline std::string Events;
    void PointerDown(PointerEvent&) override { Note("down"); }
    void PointerUp(PointerEvent&) override { Note("up"); }
    void PointerClick(PointerEvent& event) override { Note("click" + std::to_string(event.Clicks)); }
    void PointerDragBegin(PointerEvent&) override { Note("begin"); }
    void PointerDrag(PointerEvent&) override {}
    void PointerDragEnd(PointerEvent&) override { Note("end"); }
    void PointerDrop(PointerEvent& event) override { Note("drop(" + event.Pressed->Name + ")"); }

private:
    void Note(const std::string& what) { Events += (Events.empty() ? "" : " ") + Owner().Name + "." + what; }
};

// Takes only drags, like a list around buttons.
class DragRecorder : public Component, public IPointerDrag, public IPointerDragBegin, public IPointerDragEnd
{
public:
    void PointerDragBegin(PointerEvent&) override { Recorder::Events += " " + Owner().Name + ".begin"; }
    void PointerDrag(PointerEvent&) override {}
    void PointerDragEnd(PointerEvent&) override { Recorder::Events += " " + Owner().Name + ".end"; }
};

// A canvas on a screen of 1,080 x 1,920 pixels: units and pixels are one.
struct Stage : testing::Test
{
    FrameLoop Loop;
    OwnedScope Scene = Scope::Open(Loop, [](Scope& scope) {
        auto& types = scope.Add<ComponentTypes>();
        types.Add<Text>();
        types.Add<Camera>();
        types.Add<Recorder>();
        types.Add<DragRecorder>();
        AddInterfaceComponents(types);
        scope.Add<Motions>(scope.Loop());
        auto& tree = scope.Add<SceneTree>(scope);
        auto& pictures = scope.Add<Pictures>(std::vector<std::filesystem::path>{"assets/pictures"});
        scope.Add<Fonts>(pictures, std::vector<FontFile>{{"node_modules/vazirmatn/fonts/ttf/Vazirmatn-*.ttf"}});
        scope.Add<Screen>(scope.Loop(), tree, pictures, std::vector<std::string>{"Default"}).SetSize({1080, 1920});
        AddInterface(scope);
    });
    SceneTree& Tree = Scene->Get<SceneTree>();
    Screen& Shown = Scene->Get<Screen>();
    Pointer& Finger = Scene->Get<Pointer>();
    SceneObject& Sheet = MakeSheet();

    void SetUp() override { Recorder::Events.clear(); }

    SceneObject& MakeSheet()
    {
        SceneObject& sheet = Tree.Make(*Scene, Tree.Root(), "Sheet");
        sheet.Add<Canvas>();
        return sheet;
    }
    Rectangle& Make(const std::string& name, SceneObject& parent, Vector2 size, Vector2 place = {})
    {
        auto& rectangle = Tree.Make(*Scene, parent, name).Add<Rectangle>();
        rectangle.SetSizeDelta(size);
        rectangle.SetAnchoredPosition(place);
        return rectangle;
    }
    // A field that takes the pointer and tells what it got.
    template <class Listener = Recorder>
    SceneObject& MakeTouchable(const std::string& name, SceneObject& parent, Vector2 size, Vector2 place = {})
    {
        SceneObject& object = Make(name, parent, size, place).Owner();
        object.Add<Image>();
        object.Add<Listener>();
        return object;
    }
    void Run(double seconds, double step = 1.0 / 60)
    {
        for (double at = 0; at < seconds - 0.0005; at += step) Loop.Step(step);
    }
    void Tap(Vector2 pixel)
    {
        Finger.Press(pixel);
        Finger.Release();
        Run(0.04);
    }
};

inline std::ostream& operator<<(std::ostream& out, Vector2 v) { return out << "(" << v.X << ", " << v.Y << ")"; }

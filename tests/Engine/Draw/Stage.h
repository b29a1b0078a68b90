#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Draw.h"
#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/SoftPainter.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Draw/Text.h"
#include <gtest/gtest.h>

// A small screen, ten units high and as many pixels a unit, drawn without a display.
class Stage : public testing::Test
{
protected:
    Stage() : Painter(80, 100), Project(Scope::Open(Loop, [this](Scope& project) { Compose(project); }))
    {
        Show.SetSize({80, 100});
        Show.DrawWith(&Painter);
        Pictures_.Packing().IsExact = true;
        Camera& camera = Make("Camera").Add<Camera>();
        camera.HalfHeight = 5;
    }

    void Compose(Scope& project)
    {
        auto& files = project.Add<Files>("build/unused", "assets");
        project.Add<Assets>(files);
        project.Add<Random>(1);
        AddDrawingComponents(project.Add<ComponentTypes>());
        project.Add<SceneTree>(project);
        AddDrawing(project, "node_modules");
    }

    SceneObject& Make(const char* name, Vector3 place = {}, SceneObject* parent = nullptr)
    {
        auto& tree = Project->Get<SceneTree>();
        SceneObject& object = tree.Make(*Project, parent ? *parent : tree.Root(), name);
        object.SetLocalPosition(place);
        return object;
    }
    // A plain square of one colour, two units wide.
    Sprite& Square(uint32_t colour, Vector3 place = {}, SceneObject* parent = nullptr)
    {
        Bitmap plain(8, 8);
        std::fill(plain.Pixels.begin(), plain.Pixels.end(), colour);
        Sprite& sprite = Make("Square", place, parent).Add<Sprite>();
        sprite.Shown = Pictures_.From(std::move(plain));
        sprite.Size = {2, 2};
        return sprite;
    }
    uint32_t At(Vector2 world)  // the pixel there in the last frame
    {
        Vector2 pixel = Show.Main()->ToScreen(world);
        return Painter.Pixels().Row(int(100 - pixel.Y))[int(pixel.X)];
    }
    void Step(int frames = 1)
    {
        while (frames-- > 0) Loop.Step(1.0 / 60);
    }

    static constexpr uint32_t Red = 0xff0000ff, Green = 0xff00ff00, Blue = 0xffff0000, Black_ = 0xff000000;

    FrameLoop Loop;
    SoftPainter Painter;
    OwnedScope Project;
    Screen& Show = Project->Get<Screen>();
    Pictures& Pictures_ = Project->Get<Pictures>();
};

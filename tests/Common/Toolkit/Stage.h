#pragma once
#include "Common/Sound/Sound.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/TextComponents.h"
#include "Common/Toolkit/Toolkit.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Draw.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Motion/Clips.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Scene/Template.h"
#include "Engine/Services/AppEvents.h"
#include <gtest/gtest.h>

// A canvas on a screen of 1,080 x 1,920 pixels, with the game's own assets. Units and pixels are one.
struct ToolkitStage : testing::Test
{
    FrameLoop Loop;
    OwnedScope Project = Scope::Open(Loop, [](Scope& scope) {
        auto& files = scope.Add<Files>("build/unused", "assets");
        auto& assets = scope.Add<Assets>(files);
        scope.Add<Random>(1);
        AddAppEvents(scope);
        auto& types = scope.Add<ComponentTypes>();
        AddDrawingComponents(types);
        AddInterfaceComponents(types);
        AddTextComponents(types);
        AddMotionComponents(types);
        AddSoundComponents(types);
        AddToolkitComponents(types);
        scope.Add<Motions>(scope.Loop());
        scope.Add<SceneTree>(scope);
        AddDrawing(scope, "node_modules");
        scope.Get<Screen>().SetSize({1080, 1920});
        AddInterface(scope);
        scope.Add<DynamicTexts>(scope.Add<Language>(assets, "en"));
        AddSound(scope, "build/sounds", true);
        Template::ReadFrom(assets, types);
    });
    SceneTree& Tree = Project->Get<SceneTree>();
    ComponentTypes& Types = Project->Get<ComponentTypes>();
    Pointer& Finger = Project->Get<Pointer>();
    SceneObject& Sheet = MakeSheet();

    SceneObject& MakeSheet()
    {
        SceneObject& sheet = Tree.Make(*Project, Tree.Root(), "Sheet");
        sheet.Add<Canvas>();
        return sheet;
    }
    std::shared_ptr<const Template> Read(std::string_view json)
    {
        return std::make_shared<Template>("test", Json::Parse(json), Types, &Project->Get<Assets>());
    }
    SceneObject& Copy(std::string_view json) { return Read(json)->Copy(*Project, Sheet); }
    void Step(double seconds = 1.0 / 60)
    {
        for (int frames = std::max(1, int(seconds * 60 + 0.5)); frames > 0; --frames) Loop.Step(1.0 / 60);
    }
    void Tap(Vector2 at)
    {
        Finger.Press(at);
        Finger.Release();
        Step(2.0 / 60);
    }
};

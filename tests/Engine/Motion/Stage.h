#pragma once
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Pool.h"
#include <gtest/gtest.h>

// A loop with motions and one object to move.
struct Stage : testing::Test
{
    FrameLoop Loop;
    OwnedScope Scene = Scope::Open(Loop, [](Scope& scope) {
        scope.Add<ComponentTypes>();
        scope.Add<Motions>(scope.Loop());
        scope.Add<SceneTree>(scope);
    });
    SceneTree& Tree = Scene->Get<SceneTree>();
    Motions& Running = Scene->Get<Motions>();
    SceneObject& Thing = Tree.Make(*Scene, Tree.Root(), "Thing");

    void Run(double seconds, double step = 0.1)
    {
        for (double t = 0; t < seconds - 0.0005; t += step) Loop.Step(step);
    }
};

#include "Engine/Scene/Scene.h"
#include <gtest/gtest.h>

TEST(Scene, TaskEndsWithItsObject)
{
    FrameLoop loop;
    auto scope = Scope::Open(loop);
    auto& tree = scope->Add<SceneTree>(*scope);
    SceneObject& object = tree.Make(*scope, tree.Root(), "One");
    Ref<SceneObject> ref(object);
    object.Destroy();
    EXPECT_TRUE(ref);
    loop.Step(0.02);
    EXPECT_FALSE(ref);
}

/*
 * Runs effects in a small scope of their own, with only the services they need and no toolkit
 * stage. Make builds an object under the root from a list of components, and Run moves the shared
 * Loop on in steps of 0.1 seconds. The tests then look at what has become of the object, its
 * timeline or its task.
 */
#include "Common/Effects/ChainLightning.h"
#include "Common/Effects/SceneEffects.h"
#include "Common/ShellMessages.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Line.h"
#include "Engine/Motion/Clips.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/Template.h"
#include <gtest/gtest.h>

struct Effects : testing::Test
{
    // Declared before Scene, which is opened on it and, as members go in reverse order, is closed
    // before the loop is destroyed.
    FrameLoop Loop;
    OwnedScope Scene = Scope::Open(Loop, [](Scope& scope) {
        auto& types = scope.Add<ComponentTypes>();
        AddMotionComponents(types);
        AddEffectComponents(types);
        types.Add<Line>();
        scope.Add<Motions>(scope.Loop());
        scope.Add<Random>(1);
        scope.AddTopics<MenuOpened>();
        scope.Add<SceneTree>(scope);
    });
    SceneObject& Make(const char* components)
    {
        Template made(
            "test", Json::Parse(std::string(R"({"components": )") + components + "}"), Scene->Get<ComponentTypes>());
        return made.Copy(*Scene, Scene->Get<SceneTree>().Root());
    }
    void Run(double seconds)
    {
        // The margin absorbs rounding: eight times 0.1 adds up to slightly less than 0.8, and
        // without it Run(0.8) would take a ninth step.
        for (double t = 0; t < seconds - 0.0005; t += 0.1) Loop.Step(0.1);
    }
};

TEST_F(Effects, AnObjectThatEndsItselfCountsFromWhenItIsShown)
{
    Ref<SceneObject> object = Make(R"([{"type": "AutoKill", "Delay": 1}])");
    Run(0.8);
    object->SetActive(false);
    object->SetActive(true);
    // Makes 1.7 seconds in all but only 0.9 since it was shown again, so the count must have begun
    // anew.
    Run(0.9);
    EXPECT_TRUE(object);
    Run(0.1);
    EXPECT_FALSE(object);
}

TEST_F(Effects, AnAnimationStartsAnewWhenShownAndWhenTheMenuOpens)
{
    SceneObject& object = Make(
        R"([{"type": "Timeline"}, {"type": "MoveClip", "Length": 1, "To": {"x": 1}}, {"type": "LoadAnimOnEnable", "_anim": ""}])");
    auto& timeline = object.Get<Timeline>();
    Run(0.5);
    EXPECT_NEAR(timeline.Place(), 0.5, 1e-6);
    object.SetActive(false);
    // Published while the object is hidden, and it must not move the timeline: the place is still
    // 0.5 afterwards.
    Scene->Get<Topic<MenuOpened>>().Publish();
    Run(0.3);
    EXPECT_NEAR(timeline.Place(), 0.5, 1e-6);  // paused unseen
    object.SetActive(true);
    // Exactly 0 and without a step, so the rewind happens inside SetActive.
    EXPECT_EQ(timeline.Place(), 0);
    Run(0.3);
    Scene->Get<Topic<MenuOpened>>().Publish();
    EXPECT_EQ(timeline.Place(), 0);
}

TEST_F(Effects, LightningEndsWithItsTokenOrWithWhatItFollows)
{
    SceneObject& line = Make(R"([{"type": "Line"}, {"type": "ChainLightning"}])");
    SceneObject& moving = Make("[]");
    CancelSource source;
    Task<> first = line.Get<ChainLightning>().Show(moving, {4, 0, 0}, source.Token());
    Run(0.5);
    // Asserted, because the next line reads the point with index 19.
    ASSERT_EQ(line.Get<Line>().Points.size(), 20u);
    EXPECT_NEAR(line.Get<Line>().Points[19].X, 3.6f, 0.4f);
    source.Cancel();
    Run(0.1);
    EXPECT_EQ(first.Status(), TaskStatus::Cancelled);
    Task<> second = line.Get<ChainLightning>().Show(moving, {4, 0, 0}, {});
    Run(0.3);
    // This Show got no source to cancel it. Losing the followed object is a normal end, so the
    // task succeeds where the first one was cancelled.
    moving.Destroy();
    Run(0.2);
    EXPECT_EQ(second.Status(), TaskStatus::Succeeded);
}

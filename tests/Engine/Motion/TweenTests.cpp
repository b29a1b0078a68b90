#include "Engine/Motion/Course.h"
#include "Stage.h"

struct Tweens : Stage
{};

static MotionOptions Straight(MotionOptions options = {})
{
    options.Curve = Linear;
    return options;
}

TEST_F(Tweens, MoveFromTheNextFrameAndEndExactly)
{
    Loop.Step(0.1);
    Motion motion = Move(Thing, {0.3f, 7.7f, 1}, 1, Straight());
    int ended = 0;
    motion.OnEnd([&] { ++ended; });
    EXPECT_EQ(Thing.Position(), Vector3());
    Run(0.5);
    EXPECT_NEAR(Thing.Position().Y, 3.85f, 1e-4);
    Run(0.4);
    EXPECT_TRUE(motion.IsRunning());
    Run(0.1);
    EXPECT_FALSE(motion.IsRunning());
    EXPECT_EQ(Thing.Position().Y, 7.7f);
    EXPECT_EQ(ended, 1);
}

TEST_F(Tweens, LoopsFollowTheirKind)
{
    struct Case
    {
        LoopKind Kind;
        int Loops;
        float AtHalf, AtSecondHalf, AtEnd;
    };
    for (Case c : {Case{LoopKind::Restart, 2, 0.5f, 0.5f, 1}, {LoopKind::BackAndForth, 2, 0.5f, 0.5f, 0},
             {LoopKind::BackAndForth, 3, 0.5f, 0.5f, 1}, {LoopKind::Onwards, 2, 0.5f, 1.5f, 2}})
    {
        float x = -1;
        int loops = 0;
        Motion motion = Animate(
            Thing, 0, 1, 1, [&](float value) { x = value; }, Straight({.Loops = c.Loops, .Loop = c.Kind}));
        motion.OnLoop([&] { ++loops; });
        EXPECT_EQ(motion.Length(), c.Loops);
        motion.SetPlace(0.5);
        EXPECT_NEAR(x, c.AtHalf, 1e-5);
        motion.SetPlace(1.5);
        EXPECT_NEAR(x, c.AtSecondHalf, 1e-5);
        motion.SetPlace(0);
        EXPECT_EQ(x, 0);  // backwards too
        Run(0.1 * 10 * c.Loops + 0.1);
        EXPECT_EQ(x, c.AtEnd) << int(c.Kind) << " " << c.Loops;
        EXPECT_EQ(loops, c.Loops);
    }
    Motion endless = Animate(Thing, 0, 1, 1, [](float) {}, {.Loops = -1});
    EXPECT_TRUE(std::isinf(endless.Length()));
    Run(5);
    EXPECT_TRUE(endless.IsRunning());
    endless.Kill();
    EXPECT_EQ(endless.Length(), 0);
}

TEST_F(Tweens, OptionsChangeStartEndAndPace)
{
    Thing.SetLocalPosition({10, 0, 0});
    LocalMove(Thing, {1, 5, 0}, 0.1, {.Only = Axes::X, .Relative = true});
    Run(0.2);
    EXPECT_EQ(Thing.LocalPosition(), Vector3(11, 0, 0));

    LocalMove(Thing, {0, 0, 0}, 1, Straight({.From = true}));
    EXPECT_EQ(Thing.LocalPosition(), Vector3());  // jumps there at once, comes back
    Run(1.1);
    EXPECT_EQ(Thing.LocalPosition(), Vector3(11, 0, 0));

    Motion steady = LocalMove(Thing, {11, 30, 0}, 15, Straight({.BySpeed = true}));
    EXPECT_NEAR(steady.Length(), 2, 1e-6);
    steady.Complete();
    EXPECT_EQ(Thing.LocalPosition(), Vector3(11, 30, 0));
    EXPECT_NEAR(LocalMove(Thing, {5, 0, 0}, 3, {.Only = Axes::X, .BySpeed = true}).Length(), 2, 1e-6);

    Scale(Thing, 2, 0.1);
    Scale(Thing, 3, 0.2, Straight({.Delay = 0.1}));  // begins where the first one ended
    Run(0.2);
    EXPECT_NEAR(Thing.LocalScale().X, 2.5f, 1e-4);

    Thing.SetLocalRotation(350);
    LocalRotate(Thing, 10, 0.2, Straight());
    Run(0.1);
    EXPECT_NEAR(Thing.LocalRotation(), 360, 1e-3);  // over the top, not all the way back
}

TEST_F(Tweens, SpeedsAndClocks)
{
    float own = 0, real = 0;
    Motion slow = Animate(
        Thing, 0, 1, 1, [&](float value) { own = value; }, Straight());
    Animate(
        Thing, 0, 1, 1, [&](float value) { real = value; }, Straight({.Unscaled = true}));
    Loop.Step(0);
    slow.SetSpeed(0.5);
    Running.TimeScale = 0.5;
    const TimeFactor fast(Loop, 2);
    Run(0.4);
    EXPECT_NEAR(own, 0.2f, 1e-5);
    EXPECT_NEAR(real, 0.4f, 1e-5);
    slow.SetSpeed(-1);
    Run(0.3);
    EXPECT_FALSE(slow.IsRunning());
    EXPECT_EQ(own, 0);
}

struct Waiting : Object
{
    std::vector<std::string> Heard;
    Task<> For(Motion motion, CancelToken token, std::string name)
    {
        try
        {
            co_await motion.Done(token);
        }
        catch (const Cancelled&)
        {
            name += " cancelled";
        }
        Heard.push_back(name);
    }
};

TEST_F(Tweens, HoweverAMotionEndsItsWaitersGoOnInTheNextMotionStep)
{
    auto& waiting = Scene->Add<Waiting>();
    CancelSource token, quiet;
    Motion killed = LocalMove(Thing, {5, 0, 0}, 1), completed = LocalMove(Thing, {5, 0, 0}, 1),
           cancelled = Scale(Thing, 5, 1), quietly = Scale(Thing, 5, 1);
    quietly.CompleteWith(quiet.Token());
    int ends = 0;
    for (auto& motion : {killed, completed, cancelled, quietly}) motion.OnEnd([&] { ++ends; });
    waiting.For(killed, {}, "killed").Forget();
    waiting.For(completed, {}, "completed").Forget();
    waiting.For(cancelled, token.Token(), "token").Forget();
    waiting.For(quietly, {}, "quietly").Forget();
    killed.Kill();
    completed.Complete();
    EXPECT_EQ(Thing.LocalPosition().X, 5);
    EXPECT_TRUE(waiting.Heard.empty());
    Loop.Step(0.1);
    EXPECT_EQ(waiting.Heard, (std::vector<std::string>{"killed", "completed"}));
    token.Cancel();
    quiet.Cancel();
    Loop.Step(0.1);
    EXPECT_EQ(waiting.Heard, (std::vector<std::string>{"killed", "completed", "token cancelled", "quietly"}));
    EXPECT_FALSE(cancelled.IsRunning());
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(Loop.Waiting(), 0u);
}

TEST_F(Tweens, OfOneObjectAreCompletedOrKilledTogether)
{
    Move(Thing, {4, 0, 0}, 1);
    Scale(Thing, 3, 2);
    Running.CompleteOf(Thing);
    EXPECT_EQ(Thing.Position().X, 4);
    EXPECT_EQ(Thing.LocalScale().X, 3);
    Move(Thing, {}, 1);
    Running.KillOf(Thing);
    Run(0.5);
    EXPECT_EQ(Thing.Position().X, 4);
}

TEST_F(Tweens, EndWithTheirTargetAndWithTheirOwnFault)
{
    SceneObject& other = Tree.Make(*Scene, Tree.Root(), "Other");
    Motion orphan = Move(other, {1, 0, 0}, 1);
    Motion faulty = Animate(Thing, 0, 1, 1, [](float) { throw std::runtime_error("no such colour"); });
    Motion suicidal;
    suicidal = Animate(Thing, 0, 1, 1, [&](float) {
        suicidal.Kill();
        Scale(Thing, 2, 0.1);
    });
    other.Destroy();
    LogWatch log;
    Run(0.3);
    EXPECT_FALSE(orphan.IsRunning() || faulty.IsRunning() || suicidal.IsRunning());
    EXPECT_EQ(log.Faults(), "in a motion: std::runtime_error: no such colour\n");
    EXPECT_EQ(Thing.LocalScale().X, 2);
}

TEST_F(Tweens, CoursesPassTheirPointsAndSwingsComeToRest)
{
    Motion path = Follow(Thing, {{1, 1, 0}, {2, 0, 0}}, 1, Straight({.ByHand = true}));
    path.SetPlace(0.5);
    EXPECT_NEAR(Thing.Position().X, 1, 0.01);
    EXPECT_NEAR(Thing.Position().Y, 1, 0.01);
    path.SetPlace(1);
    EXPECT_EQ(Thing.Position(), Vector3(2, 0, 0));

    Motion zigzag =
        FollowPath(Thing, Property::Position, PathType::Linear, {{4, 2, 0}, {6, 0, 0}}, 1, Straight({.ByHand = true}));
    zigzag.SetPlace(0.25);
    EXPECT_EQ(Thing.Position(), Vector3(3, 1, 0));
    zigzag.SetPlace(0.75);
    EXPECT_EQ(Thing.Position(), Vector3(5, 1, 0));
    Thing.SetLocalPosition({2, 0, 0});

    Motion jump = Jump(Thing, {4, 0, 0}, 3, 1, 1, Straight({.ByHand = true}));
    jump.SetPlace(0.5);
    EXPECT_EQ(Thing.Position(), Vector3(3, 3, 0));

    Thing.SetLocalPosition({1, 2, 0});
    for (bool shake : {false, true})
    {
        float farthest = 0;
        Motion swing = shake ? Shake(Thing, Property::LocalPosition, {1, 1, 0}, 1)
                             : Punch(Thing, Property::LocalPosition, {1, 0, 0}, 1);
        swing.OnStep([&] { farthest = std::max(farthest, (Thing.LocalPosition() - Vector3(1, 2, 0)).Length()); });
        Run(1.2, 0.02);
        EXPECT_GT(farthest, 0.7f);
        EXPECT_LT(farthest, 1.5f);
        EXPECT_EQ(Thing.LocalPosition(), Vector3(1, 2, 0));
    }
}

TEST(Eases, RunFromZeroToOne)
{
    for (int name = 0; name <= int(InOutBounce); ++name)
    {
        Ease ease = EaseName(name);
        EXPECT_EQ(ease.At(0), 0);
        EXPECT_EQ(ease.At(1), 1);
        EXPECT_NEAR(ease.At(1e-6), 0, 0.01) << name;  // without a jump at either end
        EXPECT_NEAR(ease.At(1 - 1e-6), 1, 0.01) << name;
        EXPECT_NEAR(ease.At(0.499999), ease.At(0.500001), 0.01) << name;
    }
    Ease authored({{0, 0, 0, 0}, {0.5f, 2, 0, 0}, {1, 1, 0, 0}});
    EXPECT_EQ(authored.At(0.5), 2);
    EXPECT_NEAR(authored.At(0.25), 1, 1e-6);
    EXPECT_EQ(authored.At(1), 1);
}

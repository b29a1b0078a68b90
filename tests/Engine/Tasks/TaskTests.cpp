/*
 * Checks coroutine tasks against a frame loop that the tests step by hand: when a task goes on,
 * how it ends and who hears of its failure. Runner supplies small coroutines that note their
 * progress in one shared Trace, and Take reads and empties it, so a check sees only what came
 * since the last Take. The Tasks fixture holds the loop and collects log lines; at the end it lets
 * go of the Runner, shuts the loop down and expects nothing left waiting.
 */
#include "Engine/Tasks/Loop.h"
#include <gtest/gtest.h>
#include <thread>

namespace
{

struct Runner : MemoryOwner  // tasks need somewhere to live; here without a scope
{
    explicit Runner(FrameLoop& loop) : MemoryOwner(&loop) {}
    std::string Trace;
    std::string Take() { return std::exchange(Trace, {}); }

    Task<int> Now(int value) { co_return value; }
    Task<int> Later(int value)
    {
        co_await NextFrame();
        co_return value;
    }
    Task<> Throws(std::string text)
    {
        co_await NextFrame();
        throw std::runtime_error(text);
    }
    Task<> Deep(int depth)
    {
        if (depth == 0) co_await Throws("boom");
        else co_await Deep(depth - 1);
        Trace += "never";
    }
    Task<> Observe(Task<int> task, std::string name) { Trace += name + std::to_string(co_await task) + " "; }
    Task<> Wait(double seconds, CancelToken token = {})
    {
        // std::exception is tried first, so Cancelled would be noted as wrong if it derived from
        // it. The second handler throws on, which lets the task itself end as cancelled.
        try
        {
            co_await Delay(seconds, token);
        }
        catch (const std::exception&)
        {
            Trace += "wrong ";
        }
        catch (const Cancelled&)
        {
            Trace += "cancelled ";
            throw;
        }
    }
    Task<> Enter(std::shared_ptr<bool> isBusy, std::string name)
    {
        // Nothing pauses between the end of the wait and the setting of the flag, so no other task
        // can slip in.
        co_await WaitWhile([&] { return *isBusy; });
        *isBusy = true;
        Trace += name;
        co_await NextFrame();
        *isBusy = false;
    }
};

struct Tasks : testing::Test
{
    FrameLoop Loop;
    Runner& Run = *new Runner(Loop);
    LogWatch Log;

    ~Tasks()
    {
        Run.Release();
        Loop.Shutdown();
        EXPECT_EQ(Loop.Waiting(), 0u);
    }
    void Step(int frames = 1, double seconds = 0.02)
    {
        while (frames-- > 0) Loop.Step(seconds);
    }
};

}  // namespace

TEST_F(Tasks, RunInTheirCallAndGoOnInTheOneThatEndsThem)
{
    EXPECT_EQ(Run.Now(3).Status(), TaskStatus::Succeeded);
    auto task = Run.Later(5);
    Run.Observe(task, "a").Forget();
    Run.Observe(task, "b").Forget();
    EXPECT_EQ(Run.Take(), "");
    Step();
    EXPECT_EQ(Run.Take(), "a5 b5 ");
    Run.Observe(task, "c").Forget();  // it has ended: no pause
    EXPECT_EQ(Run.Take(), "c5 ");
}

TEST_F(Tasks, LogAFailureOnceWhenNobodySawIt)
{
    // Deep from 5 to 0 and Throws make seven nested tasks. A failure counts as seen by the task
    // that awaits it, so only the outermost is logged.
    Run.Deep(5).Forget();
    Step();
    EXPECT_EQ(Log.Faults(), "a task of (anonymous namespace)::Runner: std::runtime_error: boom\n");
    EXPECT_EQ(Run.Take(), "");

    auto polled = Run.Throws("polled");
    EXPECT_FALSE(polled.Error());  // it still runs: nothing is seen yet
    Step();
    EXPECT_EQ(polled.Status(), TaskStatus::Failed);
    // Asking for the status did not count as seeing the failure; it is logged when the handle lets
    // go.
    polled = {};
    EXPECT_EQ(Log.Lines.size(), 2u);
}

TEST_F(Tasks, EndAsCancelledAtTheirNextTest)
{
    CancelSource source;
    auto task = Run.Wait(0.02, source.Token());
    source.Cancel();
    EXPECT_EQ(Run.Take(), "");  // never inside Cancel
    Step();                     // though the time has passed as well
    EXPECT_EQ(Run.Take(), "cancelled ");
    EXPECT_EQ(task.Status(), TaskStatus::Cancelled);
    Run.Wait(1, CancelToken::Cancelled()).Forget();
    EXPECT_EQ(Run.Take(), "cancelled ");  // a cancelled token: at once
    EXPECT_EQ(Log.Faults(), "");
}

TEST_F(Tasks, PassAFlagOneAfterAnother)
{
    auto isBusy = std::make_shared<bool>(false);
    for (const char* name : {"1", "2", "3"}) Run.Enter(isBusy, name).Forget();
    for (const char* passed : {"1", "2", "3"})
    {
        EXPECT_EQ(Run.Take(), passed);
        Step();
    }
}

TEST_F(Tasks, ComeInGroups)
{
    // The group carries the first failure, even beside a cancelled member. The second is not
    // passed on and is logged under its own task.
    auto all =
        All(Run.Later(1), Run.Throws("first"), Run.Now(2), Run.Throws("second"), Run.Wait(1, CancelToken::Cancelled()));
    Step();
    EXPECT_EQ(all.Status(), TaskStatus::Failed);
    all = {};
    EXPECT_EQ(Log.Faults(), "a task of (anonymous namespace)::Runner: std::runtime_error: second\n"
                            "a task: std::runtime_error: first\n");
    EXPECT_EQ(All(Run.Now(1), Run.Wait(1, CancelToken::Cancelled())).Status(), TaskStatus::Cancelled);
    EXPECT_EQ(All(std::vector<Task<>>()).Status(), TaskStatus::Succeeded);

    auto slow = Run.Wait(0.1);
    auto any = Any({slow, Run.Later(1)});
    Step();
    EXPECT_EQ(any.Status(), TaskStatus::Succeeded);
    EXPECT_TRUE(slow.IsPending());
    auto none = Any({});
    EXPECT_EQ(none.Status(), TaskStatus::Failed);
    EXPECT_TRUE(none.Error());
}

TEST_F(Tasks, CountTimeWithoutDrift)
{
    // Ten steps of 0.1 add up to 0.9999999999999999, yet the wait has to end in the tenth frame,
    // not in an eleventh.
    for (int rate : {10, 30, 60})
    {
        auto second = Run.Wait(1);
        int frames = 0;
        for (; second.IsPending(); ++frames) Step(1, 1.0 / rate);
        EXPECT_EQ(frames, rate);
    }
    auto zero = Run.Wait(0);
    EXPECT_TRUE(zero.IsPending());  // one frame at least

    std::optional<Pause> pause(std::in_place, Loop);
    auto game = Run.Wait(0.001);
    // Four steps reach 0.4 of the 0.5 seconds, the fifth reaches the limit. The 9 seconds of the
    // wait itself are game time, which stands still.
    auto limited = Run.Wait(9, Loop.After(0.5));  // real time goes on
    Step(4, 0.1);
    EXPECT_TRUE(!zero.IsPending() && limited.IsPending());
    Step(1, 0.1);
    EXPECT_EQ(Run.Take(), "cancelled ");
    EXPECT_TRUE(game.IsPending());
    pause.reset();
    Step();
    EXPECT_FALSE(game.IsPending());
}

TEST(GameTime, FollowsAllItsHoldersUntilEachHasLetGo)
{
    FrameLoop loop;
    std::optional<Pause> first(std::in_place, loop), second(std::in_place, loop);
    std::optional<TimeFactor> hurry(std::in_place, loop, 5);
    first.reset();
    EXPECT_EQ(loop.TimeScale(), 0);
    second.reset();
    EXPECT_EQ(loop.TimeScale(), 5);
    loop.Step(0.1);
    EXPECT_DOUBLE_EQ(loop.Time(), 0.5);
    hurry.reset();
    EXPECT_EQ(loop.TimeScale(), 1);

    CancelSource life;  // of a component that is destroyed while a task still needs its memory
    const Pause member(loop, life.Token());
    EXPECT_EQ(loop.TimeScale(), 0);
    life.Cancel();
    EXPECT_EQ(loop.TimeScale(), 1);
}

TEST_F(Tasks, TakeCallsFromOtherThreads)
{
    bool wasPosted = false;
    // The thread is joined before the loop steps, so the captured references hold and wasPosted is
    // not touched by two threads at once. The call that throws must not keep the next from
    // running.
    std::thread([&] {
        EXPECT_FALSE(FrameLoop::IsMainThread());
        Loop.Post([] { throw std::runtime_error("bad answer"); });
        Loop.Post([&] { wasPosted = FrameLoop::IsMainThread(); });
    }).join();
    EXPECT_FALSE(wasPosted);
    Step();
    EXPECT_TRUE(wasPosted);
    EXPECT_EQ(Log.Faults(), "a posted call: std::runtime_error: bad answer\n");
}

TEST_F(Tasks, CanBeEndedByHand)
{
    CancelSource life;
    auto gate = std::make_unique<Completion<int>>(life.Token());
    Run.Observe(gate->Wait(), "x").Forget();
    Run.Observe(gate->Wait(), "y").Forget();
    EXPECT_TRUE(gate->Set(7));
    EXPECT_EQ(Run.Take(), "x7 y7 ");
    EXPECT_FALSE(gate->Set(8) || gate->Cancel());

    Completion<> byLife(life.Token());
    auto byEnd = std::make_unique<Completion<>>(CancelToken{});
    // One wait is ended by its token, the other by the destruction of its Completion, which the
    // task outlives.
    Task<> waits[] = {byLife.Wait(), byEnd->Wait()};
    life.Cancel();
    byEnd.reset();
    for (auto& wait : waits) EXPECT_EQ(wait.Status(), TaskStatus::Cancelled);
}

TEST_F(Tasks, UnwindWhenTheLoopEnds)
{
    auto held = std::make_shared<int>(1);
    auto endless = [](Runner& run, std::shared_ptr<int> held) -> Task<> {
        for (;;)
        {
            try
            {
                co_await run.Wait(1);
            }
            catch (const Cancelled&)
            {}  // a stubborn one
            // Each wait that the shutdown ends adds the 10 characters of "cancelled ": after five
            // the trace has 50, after six 60, and the task returns. Its copy of held goes with its
            // frame.
            if (run.Trace.size() > 50) co_return;
            *held += 1;
        }
    };
    endless(Run, held).Forget();
    Loop.Shutdown();
    EXPECT_EQ(held.use_count(), 1);
}

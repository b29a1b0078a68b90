#include "World.h"

namespace
{

struct Note
{
    int N = 0;
};
struct Report : Object  // of the project
{
    int Sum = 0;
};
struct LevelStats : Object
{
    int Count = 0;
    std::vector<int> Seen;
};
struct Sign : Component
{
    int Value = 1;
};

// Fills a level with every kind of task.
struct Busy : Component
{
    Ref<Sign> Other;
    Completion<> Closed{Life()};
    Service<Report> Project;
    Service<LevelStats> Stats;
    Service<Topic<Note>> Notes;
    void Fields(FieldList& f) override { f("other", Other); }
    void Created() override
    {
        Notes->Subscribe(Life(), [this](const Note& note) { Stats->Count += note.N; });
        UsesView().Forget();
        UsesCondition().Forget();
        EndsWithIt().Forget();
        OutlivesIt().Forget();
        WaitsForClose().Forget();
        WaitsForOther().Forget();
    }
    Task<> UsesView()
    {
        for (;;)
        {
            co_await Delay(0.05);
            Stats->Count += Other->Value;
        }
    }
    Task<> UsesCondition()
    {
        co_await WaitWhile([&] { return Other->Value == 1; });
        ADD_FAILURE();
    }
    Task<> EndsWithIt()
    {
        for (;;) co_await At(Moment::Late, Life());
    }
    Task<> OutlivesIt()
    {
        auto keep = std::make_shared<int>(1);
        co_await Delay(0.5);
        Stats->Count += *keep;  // a service of a disposed scope: its memory stands
        Stats->Seen.push_back(Stats->Count);
        Notes->Publish({1});  // reaches nobody
        co_await NextFrame();
        Project->Sum += *keep;
    }
    Task<> WaitsForClose()
    {
        co_await Closed.Wait();
        ADD_FAILURE();
    }
    Task<> WaitsForOther()
    {
        co_await OutlivesIt();
        Project->Sum += 100;
    }
};

// Disposes the level it lives in: from a task that another task waits for, or from Update.
struct Killer : Component
{
    std::function<void()> Kill;
    int Own = 5;
    bool KillsInUpdate = false;
    Service<Report> Project;
    Task<> EndsTheLevel()
    {
        co_await Delay(0.1);
        Kill();
        Own += 1;
        co_await NextFrame();
        Project->Sum += Own;
    }
    Task<> Outer()
    {
        co_await EndsTheLevel();
        Project->Sum += Own;
    }
    void Update() override
    {
        if (!std::exchange(KillsInUpdate, false)) return;
        Kill();
        Project->Sum += ++Own;
    }
};

enum class End { FromOutside, FromATask, FromUpdate };

struct Lives : World, testing::WithParamInterface<End>
{
    Lives()
    {
        Types.Add<Busy>();
        Types.Add<Sign>();
        Types.Add<Killer>();
        Piece = Write(
            R"({'name':'P','components':[{'type':'Busy','other':'S'}],'children':[{'name':'S','components':[{'type':'Sign'}]}]})");
    }
    Written Piece;
};

}  // namespace

TEST_P(Lives, ALevelEndsWhileFiftyPiecesWaitInIt)
{
    auto& report = Project->Add<Report>();
    auto level = Scope::Open(*Project);
    Ref<LevelStats> stats = level->Add<LevelStats>();
    level->AddTopics<Note>();
    SceneObject& place = Tree.Make(*level, Root, "Level");
    for (int i = 0; i < 50; ++i) Piece->Copy(*level, place);
    auto& killer = Write(R"({'name':'K','components':[{'type':'Killer'}]})")->Copy(*level, place).Get<Killer>();
    killer.Kill = [&] { level.reset(); };
    if (GetParam() == End::FromATask) killer.Outer().Forget();
    killer.KillsInUpdate = GetParam() == End::FromUpdate;

    Step(5);
    if (GetParam() == End::FromOutside) level.reset();
    Step();
    EXPECT_FALSE(level || stats);
    EXPECT_TRUE(Root.Children().empty());
    Step(40);
    EXPECT_EQ(Loop.Waiting(), 0u);
    int own = GetParam() == End::FromATask ? 6 + 6 : GetParam() == End::FromUpdate ? 6 : 0;
    EXPECT_EQ(report.Sum, 50 * 102 + own);  // what did not end with the level came to its end
    EXPECT_EQ(Heard.Faults(), "");
}

INSTANTIATE_TEST_SUITE_P(Ends, Lives, testing::Values(End::FromOutside, End::FromATask, End::FromUpdate));

TEST_F(Lives, TheProgramEndsWhileEverythingWaits)
{
    Project->Add<Report>();
    Project->Add<LevelStats>();
    Project->AddTopics<Note>();
    for (int i = 0; i < 50; ++i) Piece->Copy(*Project, Root);
    Step();
    EXPECT_GT(Loop.Waiting(), 200u);
    Project.reset();
    Loop.Shutdown();
    EXPECT_EQ(Loop.Waiting(), 0u);
    EXPECT_EQ(Heard.Faults(), "");
}

TEST_F(Lives, APartMovedOutOfItsCopyEndsWithItsScope)
{
    auto scene = Scope::Open(*Project);
    SceneObject& whole =
        Write(R"({'name':'W','children':[{'name':'P','components':[{'type':'Witness'}]}]})")->Copy(*scene, Root);
    Ref<SceneObject> part = *whole.Child("P");
    part->SetParent(Root);
    whole.DestroyNow();
    EXPECT_TRUE(part);
    scene.reset();
    EXPECT_FALSE(part);
}

#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Scope.h"
#include "Engine/Services/Topic.h"
#include <gtest/gtest.h>

namespace
{

struct Note
{
    int N = 0;
};
struct IBoard
{
    virtual int Cells() = 0;

protected:
    ~IBoard() = default;
};
struct Trace : std::string
{
    std::string Take() { return std::exchange(static_cast<std::string&>(*this), {}); }
};

struct Grid : Object, IBoard, IStart, ITick, IDispose
{
    explicit Grid(Trace& trace) : Out(trace) {}
    int Cells() override { return 9; }
    void Start() override { Out += "start "; }
    void Tick() override
    {
        Out += "tick ";
        throw std::runtime_error("no cells");
    }
    void Dispose() override { Out += Exists() ? "dispose " : "too late "; }
    Trace& Out;
};
struct Saver : Object
{
    int Saved = 0;
    Task<> Save()
    {
        co_await Frames(2);
        ++Saved;
    }
};
struct Missing
{};
struct Hasty : Object
{
    Hasty() { Run().Forget(); }
    Task<> Run() { co_await NextFrame(); }
};
struct EndsParent : Object, IDispose
{
    explicit EndsParent(OwnedScope& parent) : Parent(parent) {}
    void Dispose() override { Parent.reset(); }
    OwnedScope& Parent;
};

struct Services : testing::Test
{
    FrameLoop Loop;
    Trace Out;
    LogWatch Log;
    OwnedScope Project = Scope::Open(Loop, [this](Scope& project) { project.Provide(Out); });
};

}  // namespace

TEST_F(Services, AreComposedStartedTickedAndDisposed)
{
    OwnedScope level = Scope::Open(
        *Project,
        [](Scope& level, Note note) {
            level.Add<Grid, IBoard>(level.Get<Trace>());
            level.Add<Note>(note);
            level.Add<Note>(Note{2});
            level.Get<Trace>() += "composed ";
        },
        Note{1});
    EXPECT_EQ(Out.Take(), "composed start ");
    EXPECT_EQ(level->Get<IBoard>().Cells(), 9);
    EXPECT_EQ(level->Get<Note>().N, 2);  // the last added; lists are in order
    Project->Add<Note>(Note{3});
    ASSERT_EQ(level->All<Note>().size(), 2u);
    EXPECT_EQ(level->All<Note>()[0]->N, 1);
    EXPECT_EQ(level->Find<Missing>(), nullptr);

    Loop.Step(0.02);
    EXPECT_EQ(Log.Faults(), "(anonymous namespace)::Grid: std::runtime_error: no cells\n");
    Ref<Grid> grid = level->Get<Grid>();
    Project.reset();
    Loop.Step(0.02);
    EXPECT_EQ(Out, "tick dispose ");
    EXPECT_FALSE(grid || level);
}

TEST_F(Services, LeaveNothingBehindWhenComposingFails)
{
    Ref<Saver> saver;
    auto fails = [&](Scope& level) {
        saver = level.Add<Saver>();
        saver->Save().Forget();
        Scope::Open(level);
        level.Get<Missing>();
    };
    try
    {
        Scope::Open(*Project, fails);
        FAIL();
    }
    catch (const std::logic_error& error)
    {
        EXPECT_STREQ(error.what(), "no (anonymous namespace)::Missing in scope");
    }
    EXPECT_FALSE(saver);
    EXPECT_EQ(Loop.Waiting(), 1u);  // its task runs on in memory that stays
    for (int i = 0; i < 3; ++i) Loop.Step(0.02);
    EXPECT_EQ(Loop.Waiting(), 0u);
    EXPECT_THROW(Project->Add<Hasty>(), std::logic_error);  // a constructor starts no task

    auto scene = Scope::Open(*Project);
    auto level = Scope::Open(*scene);
    Ref<Scope> gone = *scene;
    Scope& memory = *scene;
    level->Add<EndsParent>(scene);  // a child may end its parent
    level.reset();
    EXPECT_FALSE(scene || gone);
    EXPECT_THROW(memory.Add<Saver>(), Gone);
    EXPECT_THROW(Scope::Open(memory), Gone);
}

TEST_F(Services, MayFinishTheirWorkBeforeTheProgramEnds)
{
    AddAppEvents(*Project);
    auto& saver = Project->Add<Saver>();
    auto& quitting = Project->Get<Topic<AppQuitting>>();
    quitting.Subscribe({}, [](const AppQuitting&) { throw std::runtime_error("disk full"); });
    quitting.Subscribe({}, [&](const AppQuitting& quitting) { quitting.Finish(saver.Save()); });
    Task<> farewell = AnnounceQuitting(*Project);
    while (farewell.IsPending()) Loop.Step(0.02);
    EXPECT_EQ(saver.Saved, 1);
    EXPECT_EQ(Log.Faults(), "quitting: std::runtime_error: disk full\n");
}

TEST(Service, SaysWhereItIsFoundWhenNothingIsBeingMade)
{
    try
    {
        const OptionalService<std::string> name;
        FAIL() << "it would be null without a word";
    }
    catch (const std::logic_error& error)
    {
        EXPECT_NE(std::string(error.what()).find("Call Scope::Get<"), std::string::npos) << error.what();
    }
}

TEST(Topic, NeedsNeitherScopeNorLoop)
{
    Topic<Note> topic;
    int sum = 0;
    topic.Subscribe({}, [](const Note&) { throw Cancelled{}; });  // no failure
    topic.Subscribe({}, [&](const Note& note) { sum += note.N; });
    topic.Publish({3});
    EXPECT_EQ(sum, 3);

    CancelSource until;
    const auto held = std::make_shared<int>();
    topic.Subscribe(until.Token(), [held](const Note&) {});
    until.Cancel();
    EXPECT_EQ(held.use_count(), 1);  // let go before the next message
}

TEST(Topic, StaysWholeWhenAnEndedHandlerSpeaksUpAsItGoes)
{
    Topic<Note> topic;
    std::string heard;
    CancelSource until;
    auto farewell = [&](void*) {
        topic.Subscribe({}, [&](const Note& note) { heard += "new" + std::to_string(note.N) + " "; });
        topic.Publish({2});
    };
    for (int i = 0; i < 2; ++i)
        topic.Subscribe(until.Token(), [last = std::shared_ptr<void>(&topic, farewell)](const Note&) {});
    topic.Subscribe({}, [&](const Note& note) {
        heard += std::to_string(note.N) + " ";
        until.Cancel();
    });
    topic.Publish({1});
    EXPECT_EQ(heard, "1 2 new2 2 new2 new2 ");
    EXPECT_EQ(topic.Count(), 3u);
}

TEST_F(Services, HearEverythingWhateverHappensInADelivery)
{
    auto level = Scope::Open(*Project);
    auto& topic = level->Add<Topic<Note>>();
    CancelSource second;
    topic.Subscribe(level->Life(), [&](const Note&) {
        Out += "1 ";
        second.Cancel();
        topic.Subscribe(level->Life(), [&](const Note&) { Out += "new "; });
    });
    topic.Subscribe(second.Token(), [&](const Note&) { Out += "2 "; });
    topic.Subscribe(level->Life(), [&](const Note& note) {
        Out += "3 ";
        if (note.N == 1) topic.Publish({2});
    });
    topic.Subscribe(level->Life(), [&](const Note& note) {
        if (note.N == 1) throw std::runtime_error("first");
    });
    topic.Subscribe(level->Life(), [&](const Note& note) {
        if (note.N == 1) throw std::runtime_error("next");
    });
    topic.Subscribe(level->Life(), [&](const Note& note) { Out += "last" + std::to_string(note.N) + " "; });
    auto next = topic.Next();
    try
    {
        topic.Publish({1});
        FAIL();
    }
    catch (const std::runtime_error& error)
    {
        EXPECT_STREQ(error.what(), "first");
    }
    EXPECT_EQ(Out.Take(), "1 3 1 3 last2 new last1 ");  // the nested message is whole
    EXPECT_EQ(next.Status(), TaskStatus::Succeeded);
    EXPECT_EQ(Log.Faults(), "receiving (anonymous namespace)::Note: std::runtime_error: next\n");

    CancelSource until;
    size_t before = topic.Count();
    auto stopped = topic.Next(until.Token()), orphan = topic.Next();
    until.Cancel();
    EXPECT_EQ(stopped.Status(), TaskStatus::Cancelled);
    EXPECT_EQ(topic.Count(), before + 1);

    topic.Subscribe(level->Life(), [&](const Note&) {
        level.reset();
        Out += "gone ";
    });  // ends its own topic
    topic.Subscribe(Project->Life(), [&](const Note&) { Out += "after "; });
    orphan = topic.Next();
    topic.Publish();
    EXPECT_TRUE(Out.ends_with("gone after "));
    EXPECT_EQ(orphan.Status(), TaskStatus::Cancelled);  // nobody waits for a topic that is gone
    Out.clear();
    topic.Publish();  // its memory stands until the frame ends
    EXPECT_EQ(Out, "");
}

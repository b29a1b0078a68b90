/*
 * Takes dialogs, web pages and pooled objects through their lives on a toolkit stage and checks
 * who hears of the end, and when. A dialog is copied under Sheet from a JSON template or a
 * packaged frame, its Params go along with the copy, and the tests step time by hand. A Ref turns
 * false once its object has gone, which tells a dialog that is still closing from one that has
 * ended. Waiting tasks can finish inside the closing call, while the object itself goes in a later
 * frame.
 */
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Dialogs/WebDialog.h"
#include "Common/Toolkit/Stage.h"
#include "Engine/Data/Files.h"

namespace
{
struct PlayDialog : AnimatedUIAsync<PlayDialog>
{
    struct Params
    {
        std::string Level;
    };
    const Params Opened = Given();
};

struct Spark : MonoSpawnable<Spark>
{
    void OnPoolSpawned(std::string what) { Log += "+" + what; }
    void OnPoolDespawned() override { Log += "-"; }
    // Keeps the order of the pool's calls: "+a-+b" means taken with a, given back once, taken
    // again with b.
    std::string Log;
};

struct Ticket : Spawnable<Ticket>
{
    explicit Ticket(int number) : Number(number) {}
    int Number;
};

struct Dialogs : ToolkitStage
{
    // Half a second, played from the start when it is shown.
    static constexpr std::string_view Simple =
        R"({"name": "Play", "components": [{"type": "Rectangle"}, {"type": "PlayDialog"},
        {"type": "Timeline", "PlayWhenEnabled": true}, {"type": "ScaleClip", "To": [0.5, 0.5, 1], "From": true, "Length": 0.5}]})";

    void SetUp() override
    {
        // The templates below name both types, so they are added before a test reads one.
        Types.Add<PlayDialog>();
        Types.Add<Spark>();
    }
    Ref<PlayDialog> Open(std::string_view json = Simple)
    {
        // Opened is const and filled while the component is made, so the Params have to arrive
        // with the copy and cannot be set afterwards.
        return Read(json)->Copy(*Project, Sheet, PlayDialog::Params{"12"}).Get<PlayDialog>();
    }

    std::shared_ptr<std::string> Order = std::make_shared<std::string>();
    // Static and with its arguments by value, so a coroutine that is still suspended holds no
    // reference to the fixture or to a caller's temporary.
    static Task<> Note(Task<> what, std::shared_ptr<std::string> order, std::string entry)
    {
        co_await what;
        *order += entry;
    }
};

TEST_F(Dialogs, CloseAsFastAsTheyRewindAndTellTheirOwnersFirst)
{
    Ref<PlayDialog> dialog = Open();
    EXPECT_EQ(dialog->Opened.Level, "12");
    EXPECT_FLOAT_EQ(dialog->TransitionDuration(), 0.5f);
    Step(1);
    std::vector<Task<>> owners;
    for (const char* owner : {"a", "b", "c"}) owners.push_back(Note(dialog->WaitUntilCloseClicked(), Order, owner));
    // The close is asked for while the arguments are evaluated, and the three waiters run inside
    // that call: Order is already "abc" before the next step.
    owners.push_back(Note(dialog->CloseAnimatedAsync(), Order, ", closed"));
    EXPECT_EQ(*Order, "abc");
    Step(0.2);
    ASSERT_TRUE(dialog);
    EXPECT_LT(dialog->Owner().LocalScale().X, 0.95f);
    // Makes 0.3 seconds since the close, less than the 0.5 the opening took, so the rewind has to
    // run faster than the opening.
    Step(0.1);
    EXPECT_FALSE(dialog);
    EXPECT_EQ(*Order, "abc, closed");
}

TEST_F(Dialogs, TurnRoundWhenTheyAreClosedWhileTheyOpen)
{
    Ref<PlayDialog> dialog = Open();
    Step(0.1);
    float size = dialog->Owner().LocalScale().X;
    EXPECT_LT(size, 0.95f);
    const double closedAt = Loop.Time();
    // The condition is tested after each Step, so the body does not touch a dialog that has gone.
    // The first pass runs before any frame has passed, hence LE and not LT.
    for (dialog->CloseAnimated(); dialog; Step())
    {
        EXPECT_LE(dialog->Owner().LocalScale().X, size);
        size = dialog->Owner().LocalScale().X;
    }
    EXPECT_LT(Loop.Time() - closedAt, 0.1) << "unseen, it takes the touches of what lies below";
}

TEST_F(Dialogs, EndHoweverTheyAreAuthored)
{
    // Without a reverse there is nothing to wait for, and a rewind at speed 0 would not reach its
    // start, so both must finish within the call.
    for (std::string_view options : {R"("PlayReverseOnClose": false)", R"("RewindTimescale": 0)"})
    {
        std::string json(Simple);
        // The last ] closes the components list, as the one of "To" stands before it, so the
        // options become one more component of the dialog.
        json.insert(json.rfind(']'), R"(, {"type": "AnimatedUIOptions", )" + std::string(options) + "}");
        Ref<PlayDialog> dialog = Open(json);
        Task<> closed = dialog->CloseAnimatedAsync();
        EXPECT_FALSE(closed.IsPending()) << options;
        Step();
        EXPECT_FALSE(dialog) << options;
    }
}

// A waiter is released in three ways: a disposed dialog counts as closed, a hidden one does not
// make anyone wait, and the end of the whole project cancels.
TEST_F(Dialogs, LetNobodyWaitForEver)
{
    Ref<PlayDialog> dialog = Open();
    Task<> owner = dialog->WaitUntilCloseClicked();
    dialog->Dispose();
    Step();
    EXPECT_EQ(owner.Status(), TaskStatus::Succeeded);

    dialog = Open();
    dialog->Owner().SetActive(false);
    EXPECT_FALSE(dialog->WaitUntilCloseClicked().IsPending());

    dialog->Owner().SetActive(true);
    owner = dialog->WaitUntilCloseClicked();
    Project.reset();
    EXPECT_EQ(owner.Status(), TaskStatus::Cancelled);  // what comes after a dialog must not begin in a scene that ends
}

// With the frame that every dialog of the game is laid over.
TEST_F(Dialogs, ClickedTwiceEndOnceAndLeaveNothingBehind)
{
    auto frame = Project->Get<Assets>().Load<Template>("dialogs/dialog");
    // A lambda cannot name itself, so it is handed to itself as self. Each object counts as 1 plus
    // its children, so a leaf gives 1.
    auto count = [&](auto&& self, const SceneObject& object) -> size_t {
        size_t all = 1;
        for (SceneObject* child : object.Children()) all += self(self, *child);
        return all;
    };
    // Taken after the frame is loaded and before the first dialog, so whatever a single round
    // leaves behind shows up as a difference.
    size_t objects = count(count, Tree.Root()), waits = Loop.Waiting();
    for (int i = 0; i < 1000; ++i)
    {
        Ref<PlayDialog> dialog = frame->Copy(*Project, Sheet, PlayDialog::Params()).Add<PlayDialog>();
        Loop.Step(0.4);
        Loop.Step(0.4);
        auto& close = *dialog->Options().CloseButton;
        close.Submit();
        Loop.Step(0.1);
        ASSERT_TRUE(dialog);
        // Comes in the middle of closing. The dialog is still gone 0.1 seconds later, so a second
        // click neither starts the close again nor delays it.
        close.Submit();
        Loop.Step(0.1);
        ASSERT_FALSE(dialog);
    }
    Loop.Step(0.4);
    EXPECT_EQ(count(count, Tree.Root()), objects);
    EXPECT_EQ(Loop.Waiting(), waits);
}

TEST_F(Dialogs, ShowPagesOfTheWebAndPackagedOnes)
{
    BindTemplateAsync<WebDialog>(*Project, "dialogs/web", Sheet);
    auto shown = [&](const char* address) {
        LogWatch watch;
        Task<Ref<WebDialog>> opened = Project->Get<WebDialog::Factory>().Create({address});
        Step();
        WebView& view = *Sheet.FindInChildren<WebView>();
        std::string loaded = view.Address();
        // Removed at once, so that the next call finds its own WebView and not this one. The
        // address was copied out before.
        view.Owner().FindInParents<WebDialog>()->Owner().DestroyNow();
        return loaded;
    };
    EXPECT_EQ(shown("http:a b"), "http:a%20b");
    std::string page = shown("welcome.html");
    EXPECT_TRUE(page.starts_with("file:///") && page.ends_with("/welcome.html")) << page;
    // Showing the page also put the script that lies beside it into the data folder, with the same
    // content as the packaged one.
    EXPECT_EQ(Project->Get<Files>().Read(Project->Get<Files>().Data() / "welcome.js"),
        Project->Get<Files>().Read("assets/pages/welcome.js"));
    EXPECT_EQ(shown("../settings/levels.html"), "") << "only pages";
}

TEST_F(Dialogs, ThatBelongToASceneStayUntilTheirHolderActs)
{
    Ref<AnimatedUI> panel =
        Copy(R"({"name": "Panel", "components": [{"type": "Rectangle"}, {"type": "AnimatedUI"}]})").Get<AnimatedUI>();
    // Nobody has subscribed yet, so the request changes nothing and the panel outlives it.
    panel->CloseAnimated();
    Step();
    ASSERT_TRUE(panel);
    panel->DisposeRequested.Subscribe({}, [&](auto&) { panel->Owner().SetActive(false); });
    // The handler runs inside this call, as the panel is hidden without a step.
    panel->CloseAnimated();
    EXPECT_FALSE(panel->Owner().IsActiveSelf());
}

TEST_F(Dialogs, ComeFromTheirFactoryAndPooledThingsGoBack)
{
    BindTemplateAsync<PlayDialog>(*Project, "dialogs/missing", Sheet);
    Task<Ref<PlayDialog>> missing = Project->Get<PlayDialog::Factory>().Create({"7"});
    // A template that is not there gives a failed task, not an exception from Create or a task
    // that stays pending.
    EXPECT_EQ(missing.Status(), TaskStatus::Failed);

    auto spark = Read(R"({"name": "Spark", "components": [{"type": "Spark"}]})");
    auto& single = BindTemplate<Spark>(*Project, spark, Sheet);
    Ref<Spark> alone = single.Create();
    alone->Dispose();
    // A single object gets no pool calls. It can still be read here, because Dispose leaves the
    // removal to a later frame.
    EXPECT_EQ(alone->Log, "");
    Step();
    EXPECT_FALSE(alone);

    auto& pool = Project->Add<Pool<Spark>>(spark, *Project, Sheet, PoolOrder::NewestFirst);
    Spark& taken = pool.Take("a");
    taken.Dispose();
    taken.Dispose();
    EXPECT_EQ(&pool.Take("b"), &taken);
    EXPECT_EQ(taken.Log, "+a-+b");
    // Had the second Dispose put the object in again, one entry would still be idle after the
    // second Take.
    EXPECT_EQ(pool.Idle(), 0u);

    const auto ticket = Ticket::Factory().Create(7);
    int givenBack = 0;
    ticket->GiveBackWith([&] { givenBack += ticket->Number; });
    ticket->Dispose();
    ticket->Dispose();
    // Two disposals give back once: 7 and not 14.
    EXPECT_EQ(givenBack, 7);
}
}  // namespace

#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Pool.h"
#include "Engine/Services/Topic.h"
#include <gtest/gtest.h>
#include <random>

// Components whose hooks, tasks, motions and messages do random things to each other, in one world for each seed.
// Nothing may run unpaired or after its end, and nothing may be left over. It finds what no thought-out case has;
// the sanitizers say the rest. To look into one seed, set WILD_SEED.
namespace
{

std::mt19937 Chance;
int Roll(size_t sides) { return int(Chance() % sides); }
long Alive = 0, Acts = 0, ActsLeft = 0;  // in this frame: messages multiply

void Act();
void Perhaps()
{
    if (Roll(4) == 0) Act();
}

struct Message
{
    int N = 0;
};

struct Wild : Component
{
    Service<Topic<Message>> Bus;
    Topic<Message> Own;
    Completion<> Done{Life()};
    Ref<Wild> Friend;
    float X = 0;
    bool IsMade = false, IsOn = false, HasEnded = false;

    Wild() { ++Alive; }
    ~Wild() override { --Alive; }
    void Created() override
    {
        EXPECT_TRUE(!IsMade && !HasEnded);
        IsMade = true;
        Bus->Subscribe(Life(), [this](const Message&) {
            EXPECT_TRUE(Exists());
            Act();
        });
        if (Roll(2)) Loops().Forget();
        if (Roll(3) == 0) GoesOn().Forget();
        Perhaps();
    }
    void OnEnabled() override
    {
        EXPECT_TRUE(IsMade && !IsOn && !HasEnded);
        IsOn = true;
        Perhaps();
    }
    void Started() override
    {
        EXPECT_TRUE(IsOn);
        Perhaps();
    }
    void Update() override
    {
        EXPECT_TRUE(IsOn && !HasEnded && Owner().IsActive());
        if (Roll(8) == 0) Act();
    }
    void OnDisabled() override
    {
        EXPECT_TRUE(IsOn && !HasEnded);
        IsOn = false;
        Perhaps();
    }
    void ParentChanged(bool) override
    {
        EXPECT_TRUE(IsMade && !HasEnded);
        Perhaps();
    }
    void Destroyed() override
    {
        EXPECT_TRUE(IsMade && !IsOn && !HasEnded);
        HasEnded = true;
        Perhaps();
    }
    void OnPoolSpawned(int) { Perhaps(); }
    void OnPoolDespawned() { Perhaps(); }

    Task<> Loops()
    {
        for (;;)
        {
            co_await DelayIfAny(Roll(3) * 0.02, Life());
            co_await NextFrame(Life());
            Perhaps();
        }
    }
    Task<> GoesOn()  // whatever has become of its object
    {
        std::string keep = "kept";
        co_await Frames(Roll(20));
        Perhaps();
        auto step = [this](float x) {
            X = x;
            if (Roll(9) == 0) Act();
        };
        if (Roll(2)) co_await Animate(*this, 0, 1, 0.1, step).Done(Roll(2) ? Life() : CancelToken{});
        if (Roll(2)) co_await Done.Wait();
        if (Roll(2)) Friend->Own.Publish();
        if (Roll(3) == 0) co_await Bus->Next();
        EXPECT_EQ(keep, "kept");
        Perhaps();
    }
};

struct Wilderness
{
    FrameLoop Loop;
    OwnedScope Project = Scope::Open(Loop, [](Scope& project) {
        project.AddTopics<Message>();
        project.Add<ComponentTypes>().Add<Wild>();
        project.Add<SceneTree>(project);
        project.Add<Motions>(project.Loop());
    });
    SceneTree& Tree = Project->Get<SceneTree>();
    std::vector<OwnedScope> Scopes;
    std::shared_ptr<const Template> Small = Write(R"({"name":"S","components":[{"type":"Wild"}]})");
    std::shared_ptr<const Template> Large =
        Write(R"({"name":"L","components":[{"type":"Wild#a"},{"type":"Wild#b"}],"children":[
        {"name":"M","components":[{"type":"Wild"}]},{"name":"N","active":false,"components":[{"type":"Wild"}]}]})");
    SceneObject& Home = Tree.Make(*Project, Tree.Root(), "Home");
    Pool<Wild>& Views =
        Project->Add<Pool<Wild>>(Small, *Project, Home, Roll(2) ? PoolOrder::NewestFirst : PoolOrder::OldestFirst);

    std::shared_ptr<const Template> Write(const char* text) const
    {
        return std::make_shared<const Template>("wild.json", Json::Parse(text), Project->Get<ComponentTypes>());
    }
    SceneObject& AnyObject() const
    {
        SceneObject* at = &Tree.Root();
        while (!at->Children().empty() && Roll(4)) at = at->Children()[Roll(at->Children().size())];
        return *at;
    }
    Scope& AnyScope() const
    {
        if (Scopes.empty()) return *Project;
        const OwnedScope& scope = Scopes[Roll(Scopes.size())];
        return scope ? *scope : *Project;
    }
};
Wilderness* Now = nullptr;

void OpenScope(Wilderness& w)
{
    if (w.Scopes.size() > 12) return;
    w.Scopes.push_back(Scope::Open(w.AnyScope(), [](Scope& scope) {
        scope.AddTopics<Message>();
        Perhaps();
        if (Roll(5) == 0) throw std::runtime_error("fails to compose");
    }));
}

void Make(Wilderness& w, SceneObject& object)
{
    if (Alive > 80) return;
    switch (Roll(6))
    {
    case 0: w.Large->Copy(w.AnyScope(), object); break;
    case 1: w.Small->Copy(w.AnyScope(), object, Message{2}); break;
    case 2: w.Views.Take(1).Owner().SetParent(w.AnyObject(), Roll(2)); break;
    case 3: object.Add<Wild>(); break;
    default: w.Small->Copy(w.AnyScope(), object);
    }
}

void Change(Wilderness& w, SceneObject& object)
{
    if (&object == &w.Tree.Root() || &object == &w.Home) return;
    switch (Roll(9))
    {
    case 0: object.Destroy(Roll(2) * 0.1); break;
    case 1: object.DestroyNow(); break;
    case 2: object.Dispose(); break;
    case 3: object.SetIndex(Roll(5) - 1); break;
    case 4:
        if (Wild* wild = object.Find<Wild>()) object.Remove(*wild);
        break;
    case 5:
    case 6: object.SetActive(Roll(2)); break;
    default: object.SetParent(w.AnyObject(), Roll(2));
    }
}

void Talk(Wilderness& w, SceneObject& object)
{
    Wild* wild = object.Find<Wild>();
    if (!wild) return;
    switch (Roll(3))
    {
    case 0:
        wild->SetEnabled(Roll(2));
        wild->GoesOn().Forget();
        break;
    case 1: wild->Bus->Publish({3}); break;
    case 2:
        wild->Friend = w.AnyObject().Find<Wild>();
        wild->Done.Set();
        break;
    }
}

void Act()
{
    static int depth = 0;
    if (!Now || depth > 6 || --ActsLeft < 0) return;
    ++depth;
    ++Acts;
    Wilderness& w = *Now;
    try
    {
        SceneObject& object = w.AnyObject();
        int what = Roll(17);
        if (what < 6) Make(w, object);
        else if (what < 12) Change(w, object);
        else if (what < 15) Talk(w, object);
        else if (what < 16) OpenScope(w);
        else if (!w.Scopes.empty()) OwnedScope ends = std::move(w.Scopes[Roll(w.Scopes.size())]);
    }
    catch (const std::exception&)
    {}  // no place, a parent within its child, a scope that fails
    --depth;
}

void Live(unsigned seed)
{
    SCOPED_TRACE(seed);
    Chance.seed(seed);
    {
        Wilderness world;
        Now = &world;
        for (int i = 0; i < 40; ++i)
        {
            ActsLeft = 30;
            Act();
            world.Loop.Step(0.02);
            std::erase_if(world.Scopes, [](OwnedScope& scope) { return !scope; });
        }
        Now = nullptr;
    }
    EXPECT_EQ(Alive, 0);
}

}  // namespace

TEST(Wild, WorldsLeaveNothingBehind)
{
    Log::Off();
    if (const char* seed = std::getenv("WILD_SEED")) return Live(unsigned(std::atoi(seed)));
    for (unsigned seed = 1; seed <= 1000 && !HasFailure(); ++seed) Live(seed);
    EXPECT_GT(Acts, 50000);
}

#include "World.h"

namespace
{

struct Effect : Witness
{
    void OnPoolSpawned(int n)
    {
        if (n < 0) throw std::invalid_argument("n");
        *Out += "spawn" + std::to_string(n) + " ";
        ReturnLater().Forget();
    }
    void OnPoolDespawned() { *Out += "back "; }
    Task<> ReturnLater()
    {
        co_await Delay(0.5, Owner().Use());
        Owner().Dispose();
    }
};

struct Pools : World
{
    Pools() { Types.Add<Effect>(); }
    SceneObject& Home = Tree.Make(*Project, Root, "Home");
    Pool<Effect>& Make(PoolOrder order)
    {
        return Project->Add<Pool<Effect>>(
            Write(R"({'name':'E','components':[{'type':'Effect'}]})"), *Project, Home, order);
    }
};

}  // namespace

TEST_F(Pools, HandOutTheNewestOrTheOldest)
{
    auto& views = Make(PoolOrder::NewestFirst);
    Effect* a = &views.Take(1);
    EXPECT_EQ(Out.Take(), "c e d spawn1 e ");  // sets itself up unseen
    Effect* b = &views.Take(2);
    a->Owner().SetParent(Root);
    Out.clear();
    a->Owner().Dispose();
    a->Owner().Dispose();
    EXPECT_EQ(Out.Take(), "back d ");
    EXPECT_EQ(a->Owner().Parent(), &Home);
    b->Owner().Dispose();
    EXPECT_EQ(&views.Take(3), b);

    auto& effects = Make(PoolOrder::OldestFirst);
    effects.Fill(2);
    Effect* first = &effects.Take(4);
    first->Owner().Dispose();
    Out.clear();
    Effect* second = &effects.Take(5);
    EXPECT_NE(second, first);
    EXPECT_EQ(Out.Take(), "e spawn5 ");  // starts playing at once
    first->Owner().DestroyNow();
    second->Owner().Dispose();
    EXPECT_EQ(&effects.Take(6), second);  // the oldest that exists

    effects.Fill(3);
    const size_t before = Home.Children().size();
    effects.Trim(1);
    Loop.Step(0.1);
    EXPECT_EQ(effects.Idle(), 1u);
    EXPECT_EQ(Home.Children().size(), before - 2);
}

TEST_F(Pools, KeepOneUseFromTheNext)
{
    auto& views = Make(PoolOrder::NewestFirst);
    Effect& view = views.Take(1);
    CancelToken use = view.Owner().Use();
    Step(10);
    view.Owner().Dispose();
    EXPECT_TRUE(use.IsCancelled());
    EXPECT_EQ(&views.Take(2), &view);
    Step(20);  // the first use's timer would end here
    EXPECT_TRUE(view.Owner().IsActive());
    Step(10);
    EXPECT_FALSE(view.Owner().IsActive());

    EXPECT_THROW(views.Take(-1), std::invalid_argument);
    EXPECT_EQ(views.Idle(), 1u);  // a failed take loses no item
    Effect& last = views.Take(3);
    last.Owner().SetParent(Root);
    Home.DestroyNow();
    Ref<Effect> orphan = last;
    orphan->Owner().Dispose();
    Step();
    EXPECT_FALSE(orphan);  // the pool's place is gone: destroyed
}

#include "World.h"

namespace
{

const char* const Family =
    R"({'name':'A','components':[{'type':'Witness','tag':'1'},{'type':'Witness','tag':'2'}],'children':[
    {'name':'B','components':[{'type':'Witness','tag':'3'}]},
    {'name':'C','active':false,'components':[{'type':'Witness','tag':'4'}]}]})";

struct Hider : Component
{
    void OnEnabled() override { Owner().SetActive(false); }
};
struct Quitter : Component
{
    void OnDisabled() override { Owner().DestroyNow(); }
};
struct Thrower : Component
{
    void Update() override { throw std::runtime_error("bad step"); }
};
struct Maker : Component
{
    Service<std::shared_ptr<const Template>> From;
    void Started() override { (*From)->Copy(Owner().In(), *Owner().Parent()); }
    void Destroyed() override
    {
        Owner().SetActive(false);
        Owner().SetActive(true);
        EXPECT_THROW((*From)->Copy(Owner().In(), Owner()), Gone);
        EXPECT_THROW(Owner().Add<Maker>(), Gone);
    }
};

}  // namespace

TEST_F(World, HooksRunOverTheWholeCopyOneAfterAnother)
{
    SceneObject& copy = Copy(Family);
    EXPECT_EQ(Out.Take(), "c1 c2 c3 c4 e1 e2 e3 ");
    Step();
    EXPECT_EQ(Out.Take(), "s1 s2 s3 u1 u2 u3 ");
    copy.Child("C")->SetActive(true);
    copy.SetActive(false);
    EXPECT_EQ(Out.Take(), "e4 d4 d3 d2 d1 ");
    copy.SetActive(true);
    copy.Destroy();
    copy.Destroy();
    Ref<SceneObject> ref = copy;
    EXPECT_TRUE(ref);
    Out.clear();
    Step();
    EXPECT_EQ(Out.Take(), "s4 u1 u2 u3 u4 d4 d3 d2 d1 x4 x3 x2 x1 ");
    try
    {
        ref->SetActive(true);
        FAIL();
    }
    catch (const Gone& gone)
    {
        EXPECT_STREQ(gone.what(), "SceneObject is gone");
    }

    Copy(Family).Destroy(0.05);
    Step(2);
    EXPECT_EQ(Root.Children().size(), 1u);
    Step();
    EXPECT_EQ(Root.Children().size(), 0u);
}

TEST_F(World, HooksMayHideAndEndTheirOwnObject)
{
    Types.Add<Hider>();
    Types.Add<Quitter>();
    Types.Add<Thrower>();
    Copy(
        R"({'name':'A','components':[{'type':'Hider'},{'type':'Witness'}],'children':[{'components':[{'type':'Witness'}]}]})");
    Step();
    EXPECT_EQ(Out.Take(), "c c ");  // who hides itself shows nothing of itself
    Copy(R"({'name':'A','components':[{'type':'Witness'},{'type':'Quitter'}]})").DestroyNow();
    EXPECT_EQ(Out.Take(), "c e d x ");
    Copy(R"({'name':'Ladder','components':[{'type':'Thrower'},{'type':'Witness'}]})");
    Step();
    EXPECT_EQ(Out.Take(), "c e s u ");
    EXPECT_EQ(Heard.Faults(), "Ladder Thrower: std::runtime_error: bad step\n");
}

TEST_F(World, ComponentsComeAndGoOneByOne)
{
    SceneObject& object = Tree.Make(*Project, Root, "A");
    auto& added = object.Add<Witness>();
    added.SetEnabled(false);
    added.SetEnabled(false);
    added.SetEnabled(true);
    EXPECT_EQ(Out.Take(), "c e d e ");
    object.Remove(added);
    object.Remove(added);
    EXPECT_EQ(Out.Take(), "d x ");
    EXPECT_EQ(object.Find<Witness>(), nullptr);
    object.DestroyNow();
    EXPECT_EQ(Out.Take(), "");
    EXPECT_THROW(Tree.Make(*Project, Root, "B").Add<Hider>(), std::logic_error);  // in no list
}

TEST_F(World, TheOldHasLeftBeforeTheNewStartsAndNothingIsDrawnUnstarted)
{
    Types.Add<Maker>();
    auto& row = Project->Add<Written>(Write(R"({'name':'R','components':[{'type':'Witness','tag':'row'}]})"));
    auto maker = Write(R"({'name':'M','components':[{'type':'Maker'}]})");
    Loop.Every(FrameLoop::Hook::Draw, Project->Life(), [&] { Out += "| "; });

    SceneObject& old = row->Copy(*Project, Root);
    Step();
    Out.clear();
    old.Destroy();
    maker->Copy(*Project, Root);
    Loop.Every(FrameLoop::Hook::LateUpdate, Project->Life(), [&, once = true]() mutable {
        if (std::exchange(once, false)) maker->Copy(*Project, Root);
    });
    Step();
    EXPECT_EQ(Out.Take(), "crow erow urow drow xrow srow crow erow srow | ");
    Root.Children()[0]->DestroyNow();  // a dying maker finds no place in itself
}

TEST_F(World, ObjectsStandWhereTheyArePut)
{
    SceneObject& outer = Tree.Make(*Project, Root, "Outer");
    SceneObject& inner = Tree.Make(*Project, outer, "Inner");
    outer.SetLocalPosition({10, 0});
    outer.SetLocalRotation(90);
    outer.SetLocalScale({2, 2, 1});
    inner.SetLocalPosition({1, 0, 3});
    EXPECT_EQ(inner.Position(), Vector3(10, 2, 3));
    inner.SetPosition({10, 4, 3});
    EXPECT_EQ(inner.LocalPosition(), Vector3(2, 0, 3));
    inner.SetRotation(30);
    EXPECT_FLOAT_EQ(inner.LocalRotation(), -60);

    SceneObject& mirror = Tree.Make(*Project, Root, "Mirror");
    mirror.SetLocalScale({-1, 1, 1});
    inner.SetParent(mirror, true);  // stands where it stood
    EXPECT_EQ(inner.Position(), Vector3(10, 4, 3));
    EXPECT_FLOAT_EQ(inner.Rotation(), 30);
    EXPECT_EQ(inner.WorldScale(), Vector3(2, 2, 1));
    inner.SetParent(outer);
    EXPECT_EQ(inner.LocalPosition(), Vector3(-10, 4, 3));
    outer.SetLocalScale(0);
    EXPECT_EQ(inner.Position(), Vector3(10, 0));
    EXPECT_THROW(outer.SetParent(inner), std::logic_error);
}

TEST_F(World, SearchesBeginWithTheObjectAndSeeHiddenOnes)
{
    SceneObject& a = Copy(Family);
    auto tags = [](std::vector<Witness*> found) {
        std::string all;
        for (Witness* one : found) all += one->Tag;
        return all;
    };
    EXPECT_EQ(tags(a.All<Witness>()), "12");
    EXPECT_EQ(tags(a.AllInChildren<Witness>()), "1234");
    EXPECT_EQ(a.Child("C")->FindInParents<Witness>()->Tag, "4");
    EXPECT_EQ(Tree.First<Witness>()->Tag, "1");
    EXPECT_EQ(Tree.FindActive("B"), a.Child("B"));
    EXPECT_EQ(Tree.FindActive("C"), nullptr);
    EXPECT_EQ(a.Child("B/C"), nullptr);
    a.Child("C")->SetIndex(0);
    EXPECT_EQ(tags(a.AllInChildren<Witness>()), "1243");
    EXPECT_EQ(a.Child("B")->Index(), 1);
    EXPECT_THROW(Root.Get<Witness>(), std::logic_error);
}

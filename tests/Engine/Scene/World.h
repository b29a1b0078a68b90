#pragma once
#include "Engine/Scene/Pool.h"
#include "Engine/Services/Topic.h"
#include <gtest/gtest.h>

// What components of the tests write down.
struct Trace : std::string
{
    std::string Take() { return std::exchange(static_cast<std::string&>(*this), {}); }
};

// Writes down its hooks with its tag: c1 e1 s1 u1 l1 d1 x1.
struct Witness : Component
{
    std::string Tag;
    Service<Trace> Out;
    void Fields(FieldList& f) override { f("tag", Tag); }
    void Created() override { Say("c"); }
    void OnEnabled() override { Say("e"); }
    void Started() override { Say("s"); }
    void Update() override { Say("u"); }
    void OnDisabled() override { Say("d"); }
    void Destroyed() override { Say("x"); }
    void Say(const char* what) { *Out += what + Tag + " "; }
};

// A loop, a project scope and a scene. Templates are written with ' for ".
struct World : testing::Test
{
    FrameLoop Loop;
    LogWatch Heard;
    Trace Out;
    OwnedScope Project = Scope::Open(Loop);
    ComponentTypes& Types = Project->Add<ComponentTypes>();
    SceneTree& Tree = Project->Add<SceneTree>(*Project);
    SceneObject& Root = Tree.Root();

    World()
    {
        Log::Off();
        Project->Provide(Out);
        Types.Add<Witness>();
    }

    using Written = std::shared_ptr<const Template>;
    Written Write(std::string text)
    {
        std::replace(text.begin(), text.end(), '\'', '"');
        return std::make_shared<const Template>("test.json", Json::Parse(text), Types);
    }
    SceneObject& Copy(const char* text) { return Write(text)->Copy(*Project, Root); }
    void Step(int frames = 1)
    {
        while (frames-- > 0) Loop.Step(0.02);
    }
};

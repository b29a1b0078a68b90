#include "Engine/Interface/HitArea.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/Physics.h"
#include <gtest/gtest.h>

namespace
{

// A falling box of one unit, and a diary of its contacts.
struct Yard
{
    FrameLoop Loop;
    OwnedScope Scene = Scope::Open(Loop, [](Scope& scope) {
        auto& types = scope.Add<ComponentTypes>();
        types.Add<HitArea>();
        types.Add<Body>();
        scope.Add<Physics>(scope.Loop());
        scope.Add<SceneTree>(scope);
    });
    Body& Box = Put("Box", {}, {1, 1});
    std::vector<std::string> Diary;

    Yard()
    {
        Box.Kind = BodyKind::Dynamic;
        Box.Entered.Subscribe({}, [this](const Contact& contact) {
            Diary.push_back((contact.Pushes ? "hits " : "enters ") + contact.Other->Owner().Name);
        });
        Box.Left.Subscribe(
            {}, [this](const Contact& contact) { Diary.push_back("leaves " + contact.Other->Owner().Name); });
    }
    Body& Put(const std::string& name, Vector2 place, Vector2 size)
    {
        auto& tree = Scene->Get<SceneTree>();
        SceneObject& object = tree.Make(*Scene, tree.Root(), name);
        object.SetPosition(place);
        object.Add<HitArea>().Size = size;
        return object.Add<Body>();
    }
    void Run(double seconds, int framesASecond = 60)
    {
        for (long i = std::lround(seconds * framesASecond); i > 0; --i) Loop.Step(1.0 / framesASecond);
    }
    float Height() const { return Box.Owner().Position().Y; }
};

using Lines = std::vector<std::string>;

}  // namespace

TEST(Bodies, APushActsOnceAndAlikeAtEveryFrameRate)
{
    for (int rate : {30, 60, 120})
    {
        Yard yard;
        yard.Run(0.5, rate);
        yard.Box.Push({0, 400});
        yard.Box.Velocity = {};
        yard.Run(0.5, rate);
        EXPECT_NEAR(yard.Box.Velocity.Y, 8 - Physics::Gravity / 2, 1e-3) << rate;
        EXPECT_NEAR(yard.Height(), 1.3875, 1e-3) << rate;
    }
}

TEST(Bodies, RestWhileTimeStandsOrTheyAreNotSimulatedAndGoOnFromWhereCodePutsThem)
{
    Yard yard;
    yard.Run(0.5);
    const float height = yard.Height();
    {
        const Pause pause(yard.Loop);
        yard.Run(1);
    }
    yard.Box.Simulated = false;
    yard.Run(1);
    EXPECT_EQ(yard.Height(), height);

    yard.Box.Simulated = true;
    yard.Run(0.1);
    yard.Box.Halt();
    yard.Box.Owner().SetPosition({0, 5});
    yard.Run(0.1);
    EXPECT_NEAR(yard.Height(), 4.95, 0.03);
}

TEST(Bodies, AOneWayPlatformIsPassedFromBelowAndCarriesFromAbove)
{
    Yard yard;
    yard.Put("Platform", {0, 2}, {4, 0.2f}).OneWay = true;
    yard.Box.Velocity = {0, 12};
    yard.Run(4);
    EXPECT_EQ(yard.Diary, (Lines{"enters Platform", "leaves Platform", "hits Platform"}));
    EXPECT_NEAR(yard.Height(), 2.6, 0.03);
}

TEST(Bodies, ATriggerCarriedByCodeIsNoticedAndMayBeDestroyedByTheReceiver)
{
    Yard yard;
    yard.Box.GravityScale = 0;
    Ref<Body> coin = yard.Put("Coin", {5, 0}, {1, 1});
    coin->Trigger = true;
    yard.Box.Entered.Subscribe({}, [](const Contact& contact) { contact.Other->Owner().DestroyNow(); });
    yard.Run(2);
    coin->Owner().SetPosition({0.5f, 0});
    yard.Run(1);
    EXPECT_EQ(yard.Diary, Lines{"enters Coin"});
    EXPECT_FALSE(coin);
    EXPECT_EQ(yard.Box.Owner().Position(), Vector3());
}

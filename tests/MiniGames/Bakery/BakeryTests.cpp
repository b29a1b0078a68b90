#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/Bakery/BakeryManager.h"
#include "MiniGames/Bakery/BakeryTutorial.h"
#include "MiniGames/Bakery/Bread.h"
#include "MiniGames/Bakery/BreadPlace.h"
#include "MiniGames/Bakery/Customer.h"
#include "MiniGames/Bakery/Kneader.h"
#include "MiniGames/Bakery/Oven.h"

struct BakeryWorld : MiniGameWorld
{
    BakeryManager* Shop = nullptr;
    std::vector<Oven*> Ovens;

    void SetUp() override
    {
        MiniGameWorld::SetUp();
        Shop = &Enter<BakeryManager>(MiniGameNames::Bakery);
        Ovens = All<Oven>();
        Step(60);
    }

    template <class Part> std::vector<Part*> All()
    {
        auto parts = Shop->Owner().AllInChildren<Part>();
        std::erase_if(parts, [](const Part* part) { return !part->IsActive(); });
        return parts;
    }
    static Vector2 At(const Component& part) { return {part.Owner().Position().X, part.Owner().Position().Y}; }
    BreadPlace& Board() { return Find<Kneader>()->DoughPlace(); }
    bool Reaches(const Oven& oven, OvenState state)
    {
        return StepUntil([&] { return oven.State() == state; });
    }

    void Drag(const Component& from, const Component& to)
    {
        Get<Pointer>().Press(At(from));
        Get<Pointer>().MoveTo(At(to));
        Get<Pointer>().Release();
        Step(20);
    }
    void Tap(const Component& part) { Drag(part, part); }
    void Knead()
    {
        Tap(*Find<Kneader>());
        Step(100);
    }
    void Bake(Oven& oven)
    {
        Knead();
        Drag(Board(), oven);
    }
    Bread& AddBread(BreadState state)
    {
        EXPECT_TRUE(Shop->InstantiateBread(state, {}));
        Step(20);
        const auto breads = All<Bread>();
        return **std::ranges::find(breads, state, &Bread::State);
    }
    void SkipTutorial() { Find<BakeryTutorial>()->End(); }
};

TEST_F(BakeryWorld, TheFirstBreadIsGuidedInWhicheverOvenAndCannotBurn)
{
    auto isHandAt = [&](const Component& part) {
        const auto* hand = Find<TutorialHand>();
        return hand && (hand->Owner().Child("Hand")->Position() - part.Owner().Position()).Length() < 1;
    };
    EXPECT_TRUE(isHandAt(*Find<Kneader>()));
    Knead();
    EXPECT_TRUE(StepUntil([&] { return isHandAt(Board()); }));
    Drag(Board(), *Ovens[1]);
    EXPECT_FALSE(Find<TutorialHand>());

    Step(60 * 20);
    EXPECT_EQ(Ovens[1]->State(), OvenState::Ready);
    EXPECT_TRUE(isHandAt(*Ovens[1]));
    EXPECT_FALSE(Find<Customer>());

    Tap(*Ovens[1]);
    Drag(*All<Bread>().at(0), *All<Customer>().at(0));
    ASSERT_TRUE(StepUntil([&] { return !Find<TutorialHand>(); }));
    EXPECT_TRUE(Find<Customer>());  // who still gives thanks
    ASSERT_TRUE(StepUntil([&] { return !Find<Customer>(); }));
    const double queueStart = Get<FrameLoop>().Time();
    ASSERT_TRUE(StepUntil([&] { return Find<Customer>(); }));
    EXPECT_NEAR(Get<FrameLoop>().Time() - queueStart, 2, 0.1);  // listed for second 1
    EXPECT_EQ(Errors(), "");
}

TEST_F(BakeryWorld, DoughGoesIntoAnIdleOvenOrOntoAFreePlaceAndElseReturns)
{
    SkipTutorial();
    Knead();
    Knead();  // its board is occupied
    ASSERT_EQ(All<Bread>().size(), 1u);
    Drag(Board(), *Ovens[0]);
    EXPECT_EQ(Ovens[0]->State(), OvenState::Cooking);

    Knead();
    Bread& dough = *All<Bread>().at(0);
    Drag(dough, *Ovens[0]);
    EXPECT_LT((At(dough) - At(Board())).Length(), 1);

    BreadPlace& plate = *All<BreadPlace>().front();
    Drag(dough, plate);
    EXPECT_TRUE(plate.Occupied && !Board().Occupied);
    Tap(*Find<Kneader>());
    Drag(dough, Board());  // kept for the dough in the making
    EXPECT_LT((At(dough) - At(plate)).Length(), 1);
}

TEST_F(BakeryWorld, ACustomerTakesOnlyCookedBreadAndPaysWhenTheOrderIsComplete)
{
    SkipTutorial();
    SceneObject& spot = *Shop->Owner().Child("Stage/Customers/Middle");
    auto& customer = Get<Assets>().Load<Template>("mini-games/bakery/customer")->Copy(spot.In(), spot).Get<Customer>();
    customer.Order(*Shop, {.OrderCount = 3, .WaitDuration = 60}, 0);
    Drag(AddBread(BreadState::Burned), customer);
    for (int score : {0, 0, 6})
    {
        Drag(AddBread(BreadState::Cooked), customer);
        EXPECT_EQ(Shop->Record, score);
    }
    EXPECT_FALSE(customer.ReceiveOrder());
    EXPECT_EQ(All<Bread>().size(), 1u);
}

TEST_F(BakeryWorld, ABreadWithoutAFreePlateBurnsCostsOnceAndSetsTheOvenOnFire)
{
    SkipTutorial();
    while (Shop->InstantiateBread(BreadState::Cooked, {})) Step(20);
    Bake(*Ovens[0]);
    ASSERT_TRUE(Reaches(*Ovens[0], OvenState::Ready));
    Tap(*Ovens[0]);
    ASSERT_TRUE(Reaches(*Ovens[0], OvenState::Fire));
    EXPECT_EQ(Shop->Record, -1);

    All<Bread>().front()->BackToPool();
    Tap(*Ovens[0]);
    EXPECT_EQ(Ovens[0]->State(), OvenState::Fire);

    Bake(*Ovens[1]);
    ASSERT_TRUE(Reaches(*Ovens[1], OvenState::Burned));
    Tap(*Ovens[1]);
    EXPECT_EQ(Ovens[1]->State(), OvenState::Idle);
    EXPECT_EQ(std::ranges::count(All<Bread>(), BreadState::Burned, &Bread::State), 1);
}

TEST_F(BakeryWorld, TheKitchenAndTheCustomersKeepTheirTimesAtEveryFrameRate)
{
    SkipTutorial();
    auto timesAt = [&](int rate) {
        Shop->Retry();
        Find<Kneader>()->OnClicked();
        std::vector<double> times{SecondsUntil([&] { return !All<Bread>().empty(); }, rate)};
        Ovens[0]->AddDough();
        for (OvenState state : {OvenState::Ready, OvenState::Burned, OvenState::Fire})
            times.push_back(SecondsUntil([&] { return Ovens[0]->State() == state; }, rate));
        times.push_back(SecondsUntil([&] { return Shop->HasEnded(); }, rate));  // the first customer gives up
        Find<MiniGameReplayDialog>()->Dispose();
        return times;
    };
    const std::vector<double> usual = timesAt(60);
    EXPECT_LT(std::ranges::max(usual), 60);
    for (int rate : {30, 120})
    {
        const std::vector<double> times = timesAt(rate);
        for (size_t i = 0; i < usual.size(); ++i) EXPECT_NEAR(times[i], usual[i], 0.15) << rate << ", step " << i;
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(BakeryWorld, ALossDuringTheTutorialClearsTheKitchenAndTheRetryRunsOneQueue)
{
    Bake(*Ovens[0]);
    ASSERT_TRUE(Reaches(*Ovens[0], OvenState::Ready));
    Tap(*Ovens[0]);
    Bake(*Ovens[0]);
    Tap(*Find<Kneader>());
    Find<Customer>()->OnWaitFinished();
    Step(60 * 15);
    EXPECT_TRUE(Find<MiniGameReplayDialog>() && !Find<TutorialHand>());
    EXPECT_TRUE(All<Bread>().empty());
    EXPECT_EQ(std::ranges::count(All<BreadPlace>(), true, &BreadPlace::Occupied), 0);
    EXPECT_EQ(Shop->Record, 0);  // nothing burns behind the dialog

    Shop->Retry();
    Step(60 * 4);
    EXPECT_EQ(All<Customer>().size(), 1u);
    EXPECT_EQ(Ovens[0]->State(), OvenState::Idle);
    EXPECT_EQ(Errors(), "");
}

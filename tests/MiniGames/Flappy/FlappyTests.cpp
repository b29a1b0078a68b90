#include "Engine/Data/Random.h"
#include "Engine/Physics/Body.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/IRemoteTexts.h"
#include "MiniGames/Arcade/Dialogs/MiniGameLeaveDialog.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/Flappy/FlappyCourse.h"
#include "MiniGames/Flappy/FlappyManager.h"
#include "MiniGames/Flappy/FlappyMover.h"
#include "MiniGames/Flappy/FlappyPlayer.h"
#include <set>

struct Flight : MiniGameWorld
{
    Ref<FlappyManager> Manager;
    Ref<Body> Bird;

    void TakeOff()
    {
        Manager = Enter<FlappyManager>(MiniGameNames::Flappy);
        Bird = Find<FlappyPlayer>()->Owner().Get<Body>();
        Manager->StartPlaying();
    }
    // Out of harm's way, above the sky.
    void Hover()
    {
        Bird->GravityScale = 0;
        Bird->Halt();
        Bird->Owner().SetPosition({-8, 40});
    }
    void Fly(double seconds, int framesASecond = 60)
    {
        for (long i = std::lround(seconds * framesASecond); i > 0; --i) Running->Step(1.0 / framesASecond);
    }
    std::vector<FlappyMover*> InPlay(std::optional<FlappyObjectType> type = {})
    {
        auto movers = Manager->Owner().AllInChildren<FlappyMover>();
        std::erase_if(movers, [&](auto* mover) { return !mover->IsActive() || (type && mover->Type != *type); });
        std::ranges::sort(movers, {}, [](auto* mover) { return mover->Owner().Position().X; });
        return movers;
    }
    std::vector<Vector3> Places()
    {
        std::vector<Vector3> places{Bird->Owner().Position(), Manager->Owner().Child("Scenery/Hedge/Left")->Position()};
        for (FlappyMover* mover : InPlay()) places.push_back(mover->Owner().Position());
        return places;
    }
};

TEST_F(Flight, TheSpeedUpHurriesItselfAlikeAtEveryFrameRateAndEndsWithTheVisit)
{
    for (int rate : {30, 60, 120})
    {
        SCOPED_TRACE(rate);
        TakeOff();
        Hover();
        Fly(30, rate);
        EXPECT_NEAR(Manager->TimeScale(), std::exp(1), 0.01);
        EXPECT_EQ(Manager->Metres(), 52);  // 30 (e - 1), and the first

        const SceneObject& newest = InPlay().back()->Owner();
        const float before = newest.Position().X;
        Fly(0.1, rate);
        EXPECT_NEAR((before - newest.Position().X) / 0.1, std::exp(2), 0.06);

        Fly(17.9, rate);
        EXPECT_LT(Manager->TimeScale(), 5);
        Fly(0.5, rate);
        EXPECT_EQ(Manager->TimeScale(), 5);

        Wait(Get<MiniGameVisit>().GiveUp());
        EXPECT_EQ(Get<Motions>().TimeScale, 1);
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(Flight, APauseStopsAllButItsButtonAndIgnoresTaps)
{
    TakeOff();
    Fly(0.6);
    const auto& button = Manager->Owner().Child("Hud/Safe/Pause")->Get<Rectangle>();
    const auto places = Places();
    const float speed = Bird->Velocity.Y;
    Manager->BtnPauseClicked();
    Find<FlappyPlayer>()->Jump();
    Fly(2);
    EXPECT_EQ(Places(), places);
    EXPECT_EQ(button.AnchoredPosition().X, 500);

    Manager->StartPlaying();
    Fly(0.1);
    EXPECT_LT(Bird->Velocity.Y, speed);
    EXPECT_LT(button.AnchoredPosition().X, 500);
    EXPECT_EQ(InPlay().size() + 2, places.size());  // no second run has begun
}

TEST_F(Flight, WhoLooksAwayWhileLeavingStillComesHome)
{
    TakeOff();
    Hover();
    const Task<> leaving = Get<MiniGameVisit>().BackToMenu();
    Step(5);
    for (bool hasFocus : {false, true}) Get<Topic<FocusChanged>>().Publish({hasFocus});
    EXPECT_TRUE(StepUntil([&] { return !leaving.IsPending(); }));
}

TEST_F(Flight, TheExitHoldsTheFlightUntilThePlayerIsReadyAgain)
{
    auto press = [&](const Component& in, const char* button) {
        in.Owner().Child(button)->Get<Button>().Click();
        Step(3);
    };
    TakeOff();
    for (bool isPaused : {false, true})
    {
        if (isPaused) Manager->BtnPauseClicked();
        press(*Find<MiniGameFrame>(), "Content/Frame/Safe/Exit");
        const auto places = Places();
        Fly(5);
        EXPECT_EQ(Places(), places);
        press(*Find<MiniGameLeaveDialog>(), "Window/Content/Stay");
        EXPECT_FALSE(Find<MiniGameLeaveDialog>());
        Fly(1);
        EXPECT_EQ(Places(), places);
    }
    EXPECT_EQ(Get<UserWallet>()["MiniGameLevel"], 0);

    press(*Find<MiniGameFrame>(), "Content/Frame/Safe/Exit");
    press(*Find<MiniGameLeaveDialog>(), "Window/Content/Leave");
    EXPECT_TRUE(StepUntil([&] { return !Find<MiniGameFrame>(); })) << "its pause holds up the way home";
    EXPECT_EQ(Running->Loop().TimeScale(), 1);
    EXPECT_EQ(Errors(), "");
}

struct Table : IRemoteTexts
{
    std::map<std::string, std::string> Records;
    Task<std::optional<std::string>> GetConfig(std::string id) override { return Answer(Records[id]); }
    static Task<std::optional<std::string>> Answer(std::string text) { co_return text; }
};

TEST_F(Flight, TheOperatorsRecordSetsTheSpeedAndAnUnreadableOneIsTold)
{
    auto& table = Running->Project().Add<Table, IRemoteTexts>();
    table.Records["FlappyKing"] = R"({"StartTimeScale": 2, "MaxTimeScale": 2})";
    TakeOff();
    Hover();
    Fly(5.2);
    EXPECT_EQ(Manager->Metres(), 11);
    Wait(Get<MiniGameVisit>().GiveUp());
    EXPECT_EQ(Errors(), "");

    table.Records["FlappyKing"] = "{fast";
    TakeOff();
    EXPECT_EQ(Manager->TimeScale(), 1);
    EXPECT_NE(Errors().find("FlappyKing cannot be read"), std::string::npos);
}

TEST_F(Flight, CoinsAndTheBoosterCountOnceAndArePaidOnce)
{
    TakeOff();
    Hover();
    auto fetch = [&](FlappyObjectType type) {
        ASSERT_TRUE(StepUntil([&] { return !InPlay(type).empty() && InPlay(type)[0]->Owner().Position().X > -5; }, 60));
        const Ref<FlappyMover> prize = InPlay(type)[0];
        const int before = Manager->Record - Manager->Metres();
        Bird->Trigger = true;
        for (int frame = 0; frame < 6; ++frame, Step()) Bird->Owner().SetPosition(prize->Owner().Position());
        EXPECT_FALSE(prize->Owner().Get<Body>().Simulated);
        if (type == FlappyObjectType::Coin) EXPECT_GT(Manager->Record - Manager->Metres(), before);
        Bird->Trigger = false;
        Hover();
        EXPECT_TRUE(StepUntil([&] { return !prize->IsActive(); }, 1));
        const Vector2 counter = Get<Screen>().Main()->ToScreen(prize->Owner().Position());
        const Bounds screen{{}, Get<Screen>().Size()};
        EXPECT_TRUE(screen.Contains(counter)) << counter.X << ", " << counter.Y;
    };
    fetch(FlappyObjectType::Coin);
    fetch(FlappyObjectType::Booster);
    EXPECT_EQ(Manager->SpecialCollectable, 5);
    EXPECT_FALSE(StepUntil([&] { return !InPlay(FlappyObjectType::Booster).empty(); }, 20));

    Bird->Owner().SetPosition({-8, -7.2f});
    ASSERT_TRUE(StepUntil([&] { return !Manager->IsAlive(); }, 1));
    EXPECT_EQ(Get<Motions>().TimeScale, 1);
    const int score = Manager->Record;
    const std::string booster = Manager->SpecialBankId;
    EXPECT_EQ(ClaimCoins(), score);
    const int64_t now = Get<IOnlineTime>().UtcNowOffset();
    int64_t end = 0;
    EXPECT_TRUE(Get<UserWallet>().IsCurrencyInfinite(booster, now, &end));
    EXPECT_NEAR(double(end - now), 5 * 60, 20);
    EXPECT_EQ(Errors(), "");
}

TEST_F(Flight, ACoinInPlaceOfColumnsPaysForItselfAndForItsPlaceInTheRow)
{
    Running->Project().Add<Table, IRemoteTexts>().Records["FlappyKing"] = R"({"CoinRarity": -1000000})";  // no others
    TakeOff();
    Hover();
    auto coins = [&] { return InPlay(FlappyObjectType::Coin); };
    ASSERT_TRUE(StepUntil([&] { return !coins().empty() && coins()[0]->Owner().Position().X < -6.5f; }, 60));
    const Ref<FlappyMover> coin = coins()[0];
    const int before = Manager->Record - Manager->Metres();
    Bird->Owner().SetPosition(coin->Owner().Position() - Vector3{0.8f, 0});
    Step();
    Hover();
    ASSERT_TRUE(StepUntil([&] { return !coin->IsActive(); }, 1));
    EXPECT_EQ(Manager->Record - Manager->Metres(), before + 2);
}

TEST_F(Flight, ACrashFreezesTheCourseAndARetryClearsIt)
{
    TakeOff();
    Hover();
    Fly(10);
    Bird->Owner().SetPosition({-8, -7.2f});
    ASSERT_TRUE(StepUntil([&] { return !Manager->IsAlive(); }, 1));
    const Vector3 column = InPlay()[0]->Owner().Position();
    Find<FlappyPlayer>()->Jump();
    Manager->BtnPauseClicked();
    Fly(0.5);
    EXPECT_EQ(InPlay()[0]->Owner().Position(), column);
    EXPECT_LT(Bird->Owner().Position().Y, -6.5);

    Manager->Retry();
    EXPECT_EQ(Manager->Record, 1);
    EXPECT_EQ(InPlay()[0]->Owner().Position().X, 0);
    Fly(2);
    EXPECT_TRUE(Manager->IsAlive());
    EXPECT_FALSE(Find<MiniGameTryAgainDialog>());
    EXPECT_NEAR(InPlay()[0]->Owner().Position().X, -2.14, 0.05);
}

TEST_F(Flight, TenMinutesKeepTheirSpacingAndNeedNoMoreThanThePoolsHold)
{
    TakeOff();
    Hover();
    const size_t objects = Objects();
    for (int second = 0; second < 600; ++second)
    {
        Fly(1, 30);
        const auto columns = InPlay(FlappyObjectType::Obstacle);
        for (FlappyMover* mover : columns)
        {
            const float apart = mover->Owner().Position().X - columns[0]->Owner().Position().X;
            ASSERT_NEAR(std::remainder(apart, 6), 0, 0.01) << second;
        }
    }
    EXPECT_LE(Objects(), objects + 9 * 2 * 5);  // each pool of columns may have grown by two, of five objects each
    EXPECT_EQ(Errors(), "");
}

TEST(FlappyCourse, TheGapWalksWithinItsBounds)
{
    const std::pair<int, std::set<int>> cases[] = {
        {0, {0, 1, 2, 3}}, {9, {5, 6, 7, 8}}, {2, {0, 1, 2, 3, 4, 5}}, {8, {4, 5, 6, 7, 8, 9}}};
    Random random(1);
    for (const auto& [last, expected] : cases)
    {
        std::set<int> seen;
        for (int i = 0; i < 200; ++i) seen.insert(FlappyCourse::NextGap(last, random));
        EXPECT_EQ(seen, expected) << last;
    }
}

TEST(FlappyConfig, ARecordChangesOnlyWhatItNamesAndStaysPlayable)
{
    const auto config = FlappyConfig::Read(R"({"MaxTimeScale": 3, "CoinRarity": 7, "StartTimeScale": -1, "Other": 1})");
    EXPECT_EQ(config.MaxTimeScale, 3);
    EXPECT_EQ(config.CoinRarity, 2);
    EXPECT_GT(config.StartTimeScale, 0);
    EXPECT_EQ(config.BoosterRarity, 14);
    EXPECT_EQ(FlappyConfig::Read("null").MaxTimeScale, 5);
    EXPECT_THROW(FlappyConfig::Read("{fast"), BadData);
}

#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/SaveBird/SaveBirdBasket.h"
#include "MiniGames/SaveBird/SaveBirdItem.h"
#include "MiniGames/SaveBird/SaveBirdManager.h"

#include <SDL2/SDL_events.h>

struct Chicks : MiniGameWorld
{
    SceneObject& Basket() { return Find<SaveBirdBasket>()->Owner(); }
    void PointAt(float x)
    {
        const Vector2 pixel = Get<Screen>().Main()->ToScreen({x, -4});
        if (Get<Pointer>().IsDown()) Get<Pointer>().MoveTo(pixel);
        else Get<Pointer>().Press(pixel);
    }
};

TEST_F(Chicks, TheBasketRestsUnderThePointerAtAnyFrameRate)
{
    Enter<SaveBirdManager>(MiniGameNames::SaveBird);
    Step(60);
    for (auto [rate, x] : {std::pair{30, 1.7f}, {60, -2.2f}, {120, 0.9f}})
    {
        PointAt(x);
        for (int frame = 0; frame < rate / 3; ++frame) Running->Step(1.0 / rate);
        const float rest = Basket().Position().X;
        EXPECT_NEAR(rest, x, 0.1) << rate;
        PointAt(rest + 0.05f);
        Step(5);
        EXPECT_EQ(Basket().Position().X, rest) << rate;
    }
}

TEST_F(Chicks, TheBasketStaysWithAFingerThatRests)
{
    Enter<SaveBirdManager>(MiniGameNames::SaveBird);
    auto touch = [&](uint32_t type, int finger, float x) {
        SDL_Event event{};
        event.tfinger.type = type;
        event.tfinger.fingerId = finger;
        event.tfinger.x = x;
        event.tfinger.y = 0.8f;
        Get<Pointer>().Handle(event);
        Step(70);
        return Basket().Position().X;
    };
    const float left = touch(SDL_FINGERDOWN, 1, 0.3f);
    EXPECT_EQ(touch(SDL_FINGERDOWN, 2, 0.8f), left);
    EXPECT_GT(touch(SDL_FINGERMOTION, 1, 0.6f), left);
}

TEST_F(Chicks, CaughtOnesAreUsedAgainAndALossDoesNotOutliveItsVisit)
{
    for (int visit = 0; visit < 2; ++visit)
    {
        auto& game = Enter<SaveBirdManager>(MiniGameNames::SaveBird);
        Basket().SetLocalScale({3, 1, 1});  // as wide as all lanes; it takes that size as it comes into play
        Basket().SetActive(false);
        Basket().SetActive(true);
        Begin();
        ASSERT_TRUE(StepUntil([&] { return game.Score() >= 40; }, 60));
        EXPECT_FALSE(game.IsLost());
        EXPECT_LE(game.Owner().AllInChildren<SaveBirdItem>().size(), 10u);

        Basket().SetPosition({20, 0});
        ASSERT_TRUE(StepUntil([&] { return game.IsLost(); }));
        const size_t birds = game.Owner().AllInChildren<SaveBirdItem>().size();
        PointAt(0);
        Step(300);
        EXPECT_EQ(Basket().Position().X, 20);
        EXPECT_EQ(game.Owner().AllInChildren<SaveBirdItem>().size(), birds);
        Get<Pointer>().LoseFocus();
        Wait(Get<MiniGameVisit>().BackToMenu());
    }
    EXPECT_EQ(Errors(), "");
}

#pragma once
#include "App/GameWorld.h"
#include "Engine/Interface/Button.h"
#include "MiniGames/Arcade/Development/MiniGameScriptable.h"
#include "MiniGames/Arcade/Dialogs/MiniGameTryAgainDialog.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/MiniGameVisit.h"

// The whole game, inside a mini-game.
struct MiniGameWorld : GameWorld
{
    int CoinsAtEntry = 0;

    template <class Main> Main& Enter(MiniGameNames name)
    {
        return Enter<Main>(Get<MiniGameCatalogue>().MiniGamesData.Or(name, nullptr));
    }
    template <class Main> Main& Enter(const char* name)  // also one that no level offers
    {
        return Enter<Main>(MiniGameScriptable::Games(Get<MiniGameCatalogue>()).Or(name, nullptr));
    }
    template <class Main> Main& Enter(MiniGameRef game)
    {
        if (!game) throw std::runtime_error("the catalogue has no such mini-game");
        CoinsAtEntry = Get<UserWallet>()["Coin"];
        Wait(Get<MiniGameVisit>().Enter(std::move(game)));
        return *Find<Main>();
    }

    // Waits until the loading overlay has gone.
    void Begin()
    {
        ASSERT_TRUE(StepUntil([&] { return !Get<LoadingPanel>().IsActive(); }));
        Step(5);
    }

    // Plays at another frame rate, for a minute at most.
    template <class Test> double SecondsUntil(Test&& isTrue, int framesASecond)
    {
        int frames = 0;
        for (; frames < 60 * framesASecond && !isTrue(); ++frames) Running->Step(1.0 / framesASecond);
        return double(frames) / framesASecond;
    }

    // Waits for the prize dialog, presses its button twice, and tells how many coins the visit has brought.
    int ClaimCoins()
    {
        if (!StepUntil([&] { return Find<MiniGameTryAgainDialog>(); })) return -1;
        Step(60);
        for (Button* button : Find<MiniGameTryAgainDialog>()->Owner().AllInChildren<Button>())
            if (button->Owner().Name == "Claim")
                for (int press = 0; press < 2; ++press) button->Click();
        EXPECT_TRUE(StepUntil([&] { return !Find<MiniGameFrame>(); }));
        return Get<UserWallet>()["Coin"] - CoinsAtEntry;
    }
};

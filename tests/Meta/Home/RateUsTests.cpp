#include "Common/Analytics/RemoteConfigManager.h"
#include "Common/Menu/MenuWorld.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Home/Prompts/RateUsController.h"

struct RateUs : MenuWorld
{
    RateUsController* Controller = nullptr;

    void SetUp() override
    {
        MenuWorld::SetUp();
        BindTemplateAsync<RateUsDialog>(*Menu, "home/rate-us", *Dialogs);
        Controller = &Menu->Add<RateUsController>();
    }
    void WinInARow(int levels)
    {
        while (levels-- > 0)
        {
            Get<WinStreakData>().ResetIndex(true);
            Get<WinStreakData>().IncrementIndex();
        }
    }
    void EarnTheBestGift()
    {
        for (int step = 0; step < SeagullGiftData::MaxIndex; ++step)
        {
            Get<SeagullGiftData>().ResetIndex(true);
            Get<SeagullGiftData>().IncrementIndex(40);
        }
    }
    bool IsDueAt(int level, bool hasWon = true)
    {
        Wallet().Set("Level", level);
        return Controller->IsDue(hasWon);
    }
    void Answer(const std::string& button)
    {
        const Task<bool> asked = Controller->ExecuteTask(true);
        Step(30);
        for (int twice = 0; twice < 2; ++twice) Click(Find<RateUsDialog>()->Owner(), "Window/Content/" + button);
        Wait(asked);
    }
};

TEST_F(RateUs, AsksAtThreeEarlyLevelsOnAStreakAndLaterWithTheBestGift)
{
    WinInARow(2);
    EXPECT_FALSE(IsDueAt(8));
    WinInARow(1);
    EXPECT_TRUE(IsDueAt(8, false) && IsDueAt(14));
    EXPECT_FALSE(IsDueAt(4) || IsDueAt(9) || IsDueAt(30));
    WinInARow(1);
    EXPECT_TRUE(IsDueAt(4));

    EarnTheBestGift();
    EXPECT_TRUE(IsDueAt(30));
    EXPECT_FALSE(IsDueAt(29) || IsDueAt(30, false));
}

TEST_F(RateUs, NotNowBringsTwoWeeksAndAHundredLevelsOfPeaceAndARatingEndsIt)
{
    using namespace std::chrono_literals;
    EarnTheBestGift();
    Wait(Get<IBankApi>().Source(BankItem{"Level", 50 - Wallet()["Level"]}));  // so that the server knows of them
    ASSERT_TRUE(IsDueAt(50));
    Answer("NotNow");
    PassTime(14 * 24h - 1s);
    EXPECT_FALSE(IsDueAt(150));
    PassTime(1s);
    EXPECT_FALSE(IsDueAt(149));
    ASSERT_TRUE(IsDueAt(150));

    Answer("Rate");
    EXPECT_EQ(Wallet()["RateApp"], 1);
    EXPECT_FALSE(IsDueAt(150));
}

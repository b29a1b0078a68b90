#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/JumpUp/JumpUpManager.h"
#include "MiniGames/JumpUp/JumpUpPlayer.h"

struct Lighthouse : MiniGameWorld
{
    JumpUpManager* Tower = nullptr;
    JumpUpPlayer* Cat = nullptr;

    void Open()
    {
        Tower = &Enter<JumpUpManager>(MiniGameNames::JumpUp);
        Cat = Find<JumpUpPlayer>();
        Begin();
    }

    // Keeps pressing all through the flight, which must change nothing.
    void Leap(int rows, double frame = Frame)
    {
        for (double flown = 0; flown < 3 && (flown == 0 || !Cat->Grounded) && !Tower->Lost; flown += frame)
        {
            if (rows == 1) Cat->Btn_Jump();
            else Cat->Btn_DoubleJump();
            Running->Step(frame);
        }
    }
    int SafeLeap() const { return Tower->IsTrap(Tower->Record + 1) ? 2 : 1; }
};

TEST_F(Lighthouse, EveryJumpLandsOnItsRowAtAnyFrameRateAndTheSummitPaysOnce)
{
    for (int rate : {30, 60, 120})
    {
        SCOPED_TRACE(rate);
        Open();
        const float quay = Cat->Owner().Position().Y;
        while (!Tower->Lost)
        {
            const int rows = SafeLeap(), row = Tower->Record + rows;
            Leap(rows, 1.0 / rate);
            ASSERT_EQ(Tower->Record, row);
            if (!Tower->Lost) ASSERT_NEAR(Cat->Owner().Position().Y - quay, 1.8 * row, 0.25);
        }
        EXPECT_EQ(ClaimCoins(), JumpUpManager::RowCount + 1);
        Step(120);
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(Lighthouse, LandingOnATrapEndsTheRunUntilItIsRetried)
{
    Open();
    for (int rows : {1, 2})
    {
        SCOPED_TRACE(rows);
        while (!Tower->IsTrap(Tower->Record + rows) && !Tower->Lost) Leap(SafeLeap());
        ASSERT_FALSE(Tower->Lost);
        const int trap = Tower->Record + rows;
        Leap(rows);
        EXPECT_TRUE(Tower->Lost);
        Step(20);
        Cat->Btn_Jump();
        EXPECT_EQ(Tower->Record, trap);

        Tower->Retry();
        Step(70);
        EXPECT_FALSE(Tower->Lost || Tower->HasEnded());
        EXPECT_EQ(Tower->Record, 0);
    }
}

#include "Engine/Data/Random.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionManager.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionPlatform.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionPlayer.h"

TEST(TowerOfSteps, AlwaysHasAWayToTheTop)
{
    const auto isStep = [](TowerCell cell) { return cell == TowerCell::Platform || cell == TowerCell::Cloud; };
    for (uint64_t seed = 0; seed < 1000; ++seed)
    {
        Random random(seed);
        const std::vector<TowerRow> rows = DrawTower(60, random);
        int from = 1;
        for (const TowerRow& row : rows)
        {
            ASSERT_EQ(std::abs(row.Way - from), 1) << seed;
            ASSERT_TRUE(isStep(row.Cells.at(size_t(row.Way)))) << seed;
            ASSERT_EQ(row.Cells[size_t(from)], TowerCell::Empty) << seed;
            ASSERT_LE(std::ranges::count(row.Cells, TowerCell::Trap), 1) << seed;
            ASSERT_LE(std::ranges::count_if(row.Cells, isStep), 2) << seed;
            from = row.Way;
        }
    }
}

struct CloudHopper : MiniGameWorld
{
    JumpUpDirectionManager* Tower = nullptr;
    JumpUpDirectionPlayer* Rabbit = nullptr;

    void Open()
    {
        Tower = &Enter<JumpUpDirectionManager>(MiniGameNames::JumpUpDirection);
        Rabbit = Find<JumpUpDirectionPlayer>();
        Begin();
    }
    void HopTo(int column, double frame = Frame)
    {
        if (column < Rabbit->CurrentPlace()) Rabbit->Btn_Left();
        else Rabbit->Btn_Right();
        Rabbit->Btn_Right();  // not heard during the hop
        for (double passed = 0; passed < 0.45; passed += frame) Running->Step(frame);
    }
    int PathAt(int row) const { return Tower->Rows()[size_t(row)].Way; }
    TowerCell CellAt(int row, int column) const { return Tower->Rows()[size_t(row)].Cells[size_t(column)]; }
    size_t Clouds() const { return Tower->Owner().AllInChildren<JumpUpDirectionPlatform>().size(); }
};

TEST_F(CloudHopper, ThePathCarriesAtAnyFrameRateAndFallingOutOfViewPaysOnce)
{
    for (int rate : {30, 60, 120})
    {
        SCOPED_TRACE(rate);
        Open();
        const float ground = Rabbit->Owner().Position().Y;
        size_t clouds = Clouds();
        for (int row = 0; row < 20; ++row)
        {
            HopTo(PathAt(row), 1.0 / rate);
            ASSERT_NEAR(Rabbit->Owner().Position().Y - ground, 1.3 * (row + 1), 0.05);
            clouds -= CellAt(row, PathAt(row)) == TowerCell::Cloud;
        }
        Step(125);
        EXPECT_LE(Clouds(), clouds);  // those that were stood on have melted
        EXPECT_GT(Clouds(), 0u);
        EXPECT_EQ(ClaimCoins(), 20);
        Step(120);
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(CloudHopper, TheLastRowEndsTheClimb)
{
    Open();
    for (int row = 0; row < JumpUpDirectionManager::RowCount; ++row) HopTo(PathAt(row));
    Step(30);
    Rabbit->Btn_Left();
    Rabbit->Btn_Right();
    EXPECT_EQ(ClaimCoins(), JumpUpDirectionManager::RowCount);
    EXPECT_EQ(Errors(), "");
}

TEST_F(CloudHopper, WallsAndStormsStopAHop)
{
    Open();
    HopTo(0);
    Rabbit->Btn_Left();
    EXPECT_EQ(Tower->Record, 1);
    EXPECT_FALSE(Rabbit->IsMoving());

    Tower->Retry();
    Step(5);
    for (int row = 0; row < JumpUpDirectionManager::RowCount; ++row)
    {
        const int from = Rabbit->CurrentPlace(), other = 2 * from - PathAt(row);
        const bool isStorm = other >= 0 && other < TowerRow::Columns && CellAt(row, other) == TowerCell::Trap;
        HopTo(isStorm ? other : PathAt(row));
        if (!isStorm) continue;
        Rabbit->Btn_Left();
        Rabbit->Btn_Right();
        EXPECT_EQ(Tower->Record, row + 1);
        return;
    }
    FAIL() << "no storm lay beside the path";
}

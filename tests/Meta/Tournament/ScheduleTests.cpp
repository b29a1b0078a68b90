#include "Common/Menu/MenuWorld.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/TeamBattle/TeamBattleSchedule.h"
#include "Meta/Tournament/TeamChest/TeamChestSchedule.h"

// The week of Monday, 29 April 2024: the team chest runs until Friday, the battle from then until the next Monday.
struct ScheduleTests : MenuWorld
{
    static constexpr int64_t OneDay = 86400, Monday = 1714348800, Friday = Monday + 4 * OneDay;
    static constexpr int64_t NextMonday = Monday + 7 * OneDay, Never = 0;
    TournamentMarks* Marks = nullptr;

    void SetUp() override
    {
        MenuWorld::SetUp();
        Marks = &Menu->Add<TournamentMarks>();
        Get<MyTeam>().Team = std::make_shared<TeamData>(TeamData{.Id = "team"});
    }
    void At(int64_t time) { SetTime(std::chrono::seconds(time)); }
    void Stamp(const char* key, int64_t time)
    {
        At(time == Never ? Monday : time);
        if (time == Never) Marks->RemoveFromDevice(key);
        else Marks->StampDevice(key);
    }
};

TEST_F(ScheduleTests, AnEndedTeamChestWaitsUntilThePlayerIsDoneWithIt)
{
    const auto& schedule = Menu->Add<TeamChestSchedule>();
    const struct
    {
        const char* Case;
        int64_t Now, FinishedOnDevice, FinishedInProfile;
        bool IsPending, IsDue;
    } cases[] = {
        {"running", Friday - 60, Never, Never, false, false},
        {"ended", Friday + 60, Never, Never, true, true},
        {"done with last week's", Friday + 60, Monday - OneDay, Never, true, true},
        {"done here", Friday + 60, Friday + 30, Never, false, false},
        {"done on another device", Friday + 60, Monday - OneDay, Friday + 30, false, false},
        {"the next one runs", NextMonday + 60, Never, Never, true, false},
    };
    Marks->SetProfileTime(ProfileMark::ChestEnd, Friday);
    for (const auto& one : cases)
    {
        Stamp(DeviceMark::ChestFinished, one.FinishedOnDevice);
        Marks->SetProfileTime(ProfileMark::ChestFinished, one.FinishedInProfile);
        At(one.Now);
        EXPECT_EQ(schedule.IsPending(), one.IsPending) << one.Case;
        EXPECT_EQ(schedule.IsDue(), one.IsDue) << one.Case;
    }

    Get<MyTeam>().Team.reset();
    EXPECT_FALSE(schedule.IsPending());
}

TEST_F(ScheduleTests, EachTeamChestIsIntroducedUntilItIsReadOrEntered)
{
    const auto& schedule = Menu->Add<TeamChestSchedule>();
    for (const char* mark : {DeviceMark::ChestIntroduced, DeviceMark::ChestEntered})
    {
        Stamp(mark, Monday + 60);
        EXPECT_FALSE(schedule.NeedsIntroduction()) << mark;
        Stamp(mark, Monday - 5 * OneDay);
        At(Monday + 120);
        EXPECT_TRUE(schedule.NeedsIntroduction()) << mark;
    }
}

TEST_F(ScheduleTests, AnEndedBattleOpensOnlyForOneWhoFoughtInIt)
{
    auto& schedule = Menu->Add<TeamBattleSchedule>();
    const struct
    {
        const char* Case;
        int64_t Now, Entered;
        bool IsPending, IsDue;
    } cases[] = {
        {"running", NextMonday - 60, Friday + 60, false, false},
        {"not entered", NextMonday + 60, Never, false, false},
        {"entered an older one", NextMonday + 60, Monday - OneDay, true, false},
        {"entered", NextMonday + 60, Friday + 60, true, true},
    };
    for (const auto& one : cases)
    {
        Stamp(DeviceMark::BattleEntered, one.Entered);
        At(one.Now);
        EXPECT_EQ(schedule.IsPending(), one.IsPending) << one.Case;
        EXPECT_EQ(schedule.IsDue(), one.IsDue) << one.Case;
    }

    schedule.MarkFinished(NextMonday);
    At(NextMonday + 7 * OneDay + 60);
    EXPECT_FALSE(schedule.IsPending()) << "the claim must not count as an entry into the next battle";
}

TEST_F(ScheduleTests, AClaimThatComesWhileTheNextPeriodRunsTakesNothingFromIt)
{
    TeamBattleSchedule& battle = Menu->Add<TeamBattleSchedule>();
    TeamChestSchedule& chest = Menu->Add<TeamChestSchedule>();
    const struct
    {
        TeamSchedule& Schedule;
        int64_t Claimed, Next;  // their ends
    } cases[] = {{battle, NextMonday, NextMonday + 7 * OneDay}, {chest, Friday, Friday + 7 * OneDay}};
    for (const auto& [schedule, claimed, next] : cases)
    {
        At(next - OneDay);
        schedule.MarkEntered(next - OneDay);
        schedule.MarkFinished(claimed);
        Marks->SetProfileTime(ProfileMark::ChestEnd, Friday + 7 * OneDay);  // as the server tells
        At(next + 60);
        EXPECT_TRUE(schedule.IsPending());
        EXPECT_TRUE(schedule.IsDue());
    }
}

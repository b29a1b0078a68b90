#include "App/GameWorld.h"
#include "Common/Level/LevelsData.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Progress/MadnessLogic.h"

struct AreaLogicTests : GameWorld
{
    AreaLogic& At(int level)
    {
        Get<UserWallet>().Set("Level", level);
        Get<AreaLogic>().Initialize();
        return Get<AreaLogic>();
    }
};

TEST_F(AreaLogicTests, TheLevelsWonDecideEpisodeAndArea)
{
    struct Case
    {
        int Level;
        const char *Episode, *Area;
        int AreaOfSecondEpisode;
        bool EpisodeCompleted;
    };
    for (const Case& c : {Case{0, "Episode1", "Area1", -1, false}, {4, "Episode1", "Area1", -1, false},
             {5, "Episode1", "Area2", -1, false}, {24, "Episode1", "Area4", -1, false},
             {25, "Episode2", "Area5", 0, true}, {26, "Episode2", "Area5", 0, false},
             {49, "Episode2", "Area7", 2, false}, {50, "Episode1.5", "Area8", 3, true},
             {Get<LevelsData>().LevelCount(), "ComingSoon", "Area10", 3, true}, {2'000'000, "Episode1", "", 3, false}})
    {
        SCOPED_TRACE(c.Level);
        AreaLogic& logic = At(c.Level);
        const EventMissionDef* area = logic.GetCurrentMission();
        EXPECT_EQ(logic.CurrentArea()->Id, c.Episode);
        EXPECT_EQ(area ? area->Id : "", c.Area);
        EXPECT_EQ(logic.GetCurrentMissionIndex("Episode2"), c.AreaOfSecondEpisode);
        EXPECT_EQ(logic.EpisodeCompleted(), c.EpisodeCompleted);
        EXPECT_TRUE(!area || logic.CurrentArea()->BackgroundDic.contains(area->Id));
    }
}

TEST_F(AreaLogicTests, AnAreaIsCelebratedOnceAndAgainAfterAReset)
{
    EXPECT_FALSE(At(5).AreaCompleted()) << "no level was started inside it";
    for (int round = 0; round < 2; ++round)
    {
        At(4).GetCurrentMission();
        EXPECT_TRUE(At(5).AreaCompleted());
        Get<AreaLogic>().SetNewAreaLoaded();
        EXPECT_FALSE(At(5).AreaCompleted());
    }
}

TEST_F(AreaLogicTests, TilesStayShutUntilTheirPrizeIsWonAndClaimed)
{
    const Area& episode = *Get<AreasCollection>().Item("Episode1");
    EXPECT_EQ(episode.GetLockedTiles(2, 7).size(), 3u);
    EXPECT_EQ(episode.GetLockedTiles(3, 0).size(), 3u);
    EXPECT_EQ(episode.GetLockedTiles(3, 1).size(), 2u);
    EXPECT_EQ(episode.GetLockedTiles(10, 4).size(), 0u);
    EXPECT_EQ(episode.GetUnlockedPrizeCount(9), 3);
    EXPECT_EQ(episode.FindMergeData("MP3"), &episode.MergeDataList[2]);
}

TEST_F(AreaLogicTests, TheTimedEventsShareTheWeek)
{
    for (auto [time, event] : {std::pair{"2031-01-06T00:00:01Z", "PropellerMadness"},
             {"2031-01-09T23:59:00Z", "PropellerMadness"}, {"2031-01-10T00:00:01Z", "BookOfTreasure"},
             {"2031-01-12T23:59:00Z", "BookOfTreasure"}, {"2031-03-04T12:00:00Z", "PropellerMadness"}})
    {
        Get<Clock>().Set(*Get<Clock>().ReadIso(time));
        EXPECT_EQ(Get<MadnessLogic>().GetActiveEvent(), event) << time;
    }
}

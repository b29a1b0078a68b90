#include "App/GameWorld.h"
#include "Common/Push/DevicePushManager.h"
#include "Common/Push/LocalPushManager.h"
#include "Common/Text/Language.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"

struct LocalPushTests : GameWorld
{
    // When each notification is due, by its title.
    std::map<std::string, std::string> Scheduled()
    {
        Get<LocalPushManager>().SetLocalNotifications();
        return Stored();
    }
    std::map<std::string, std::string> Stored()
    {
        Step(30);
        std::istringstream lines(Get<Files>().Read(Get<Files>().Data() / DevicePushManager::FileName).value_or(""));
        std::map<std::string, std::string> due;
        for (std::string line; std::getline(lines, line);)
            if (Json one = Json::Parse(line); one.Find("title"))
                EXPECT_TRUE(due.emplace(one["title"].AsText(), one["at"].AsText()).second) << line;
        return due;
    }
};

TEST_F(LocalPushTests, NothingIsDueBeforeNineInTheMorning)
{
    using namespace std::chrono;
    for (auto [due, hoursLater] :
        {std::pair<minutes, int>{0min, 9}, {2h + 40min, 7}, {8h + 59min, 1}, {9h, 0}, {23h + 59min, 0}})
        EXPECT_EQ(LocalPushManager::QuietHoursDelay(local_days(2027y / 3 / 5) + due), hoursLater * 3600) << due.count();
}

TEST_F(LocalPushTests, TheSetFollowsThePlayersStateAndReplacesTheLast)
{
    Step(30);
    auto due = Scheduled();
    EXPECT_TRUE(due.contains("The garden misses you") && due.contains("The team battle has begun"));
    EXPECT_FALSE(due.contains("Your hearts are full") || due.contains("A new gift is waiting"));

    Get<UserABTestList>().Active.Clear();
    Get<UserABTestList>().Active.Add("Notif", {"Notif", "notification_defs_b", 1ll << 35});  // reminded of one heart
    EXPECT_FALSE(Scheduled().contains("You have a heart again"));
    Wait(Get<IBankApi>().Sink({BankItem{"Heart", 5}, {}}));
    Get<PlayerPrefsPro>().SetInt(LocalPushManager::MergeAdViewedKey, 1);
    due = Scheduled();
    EXPECT_TRUE(due.contains("Your hearts are full") && due.contains("You have a heart again"));
    EXPECT_TRUE(due.contains("Free gems are ready"));
    EXPECT_FALSE(Scheduled().contains("Free gems are ready"));

    Get<Language>().Select("fa");
    EXPECT_TRUE(Stored().contains("جان‌هایت پر شد"));
    EXPECT_EQ(Errors(), "");
}

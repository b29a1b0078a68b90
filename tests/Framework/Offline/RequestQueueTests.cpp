#include "Framework/Bank/IRecordApi.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Offline/OfflineBank.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Player/PlayerWorld.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/MyProfile.h"
#include <set>

struct RequestQueueTests : PlayerWorld
{
    RequestQueueTests()
    {
        Say("inventory_get", R"({"Items": {"gift": {"Id": "gift", "CurrencyItem": {"Id": "Heart", "Value": 1}}}})");
        Say("get_event_defs", GZip::Zip(R"({"Value": {"Events": {"Hunt": {"Id": "Hunt", "EndTs": 4000000000, "Levels": [
            {"Missions": [{"Id": "a", "Collectible": "Star", "Count": 1, "Rewards": [{"Id": "Coin", "Value": 5}]}]}]}}}})"));
    }
    Texts Changes() const  // the calls that are no reads
    {
        Texts names = Called();
        std::erase_if(names, [](const std::string& name) { return name.find("get") != std::string::npos; });
        return names;
    }
    void SinkForLevel(int level) { Bank().Sink(BankItemsDTO({"Coin", level}).WithMeta("level", level)).Forget(); }
};

TEST_F(RequestQueueTests, ChangesCountAtOnceAndReachTheServerInTheirOrderAfterAKill)
{
    LoadAndSettle();
    Get<Web>().IsUnplugged = true;
    Get<UserWallet>().Set("Crown", 4);
    Get<TutorialData>().AddPassedTutorial("swap");
    Get<IStorageApi>().Set(Get<TutorialData>(), true).Forget();
    Bank().Sink(BankItem{"Coin", 100}).Forget();
    Bank().Sink(BankItem{"Coin", 9999}).Forget();
    Get<EventManager>().RegisterInEvent("Hunt").Forget();
    Get<IRecordApi>().AddRecord(BankItemsDTO({{"Level", 1}, {"Star", 1}})).Forget();
    Get<EventManager>().ClaimPrize("Hunt", "").Forget();
    Get<IInventoryApi>().ClaimItem("gift").Forget();
    EXPECT_THROW(Await(Get<IInventoryApi>().ClaimItem("gift")), std::out_of_range);
    Bank().Source(BankItem{"Gem", 1}, false).Forget();
    Bank().Source(BankItem{"Coin", 1}).Forget();
    const char* expected = "[Level:8, Coin:406, Heart:3, Crown:0, ProfileCrown:0, Star:1, Gem:1]";
    EXPECT_EQ(Get<UserWallet>().Wallet().ToString(), expected);
    EXPECT_EQ(Get<MyProfile>().Profile()->GetLevel(), 8);

    Step();
    KillAndStart();
    ASSERT_TRUE(Load());
    EXPECT_EQ(Get<UserWallet>().Wallet().ToString(), expected);
    Step(2 * Second);
    EXPECT_EQ(Changes(), (Texts{"set_tutorial_data", "generic_sink", "events_join", "records_add", "events_claim",
                             "inventory_claim", "generic_source"}));
    EXPECT_EQ(PayloadOf("set_tutorial_data"),
        R"({"Value":{"VersionNo":1,"PassedTutorials":["swap"]},"Version":null,"Auth":null})");
    EXPECT_EQ(PayloadOf("generic_sink"), R"({"Items":[{"Id":"Coin","Value":100}],"Meta":null})");
    EXPECT_EQ(PayloadOf("inventory_claim"), "gift");
    EXPECT_EQ(Owned("Coin"), 500) << "at last the server's wallet counts";
    EXPECT_EQ(Lines.Faults(), "");
}

TEST_F(RequestQueueTests, WritesOfOneDocumentDoNotPileUp)
{
    LoadAndSettle();
    Get<Web>().IsUnplugged = true;
    Get<IStorageApi>().Set(Get<WinStreakData>(), true).Forget();
    for (int write = 0; write < 100; ++write)
    {
        Get<IStorageApi>().Set(Get<TutorialData>(), true).Forget();
        Step();
    }
    Get<Web>().IsUnplugged = false;
    Step(12 * Second);
    EXPECT_LT(Changes().size(), 10u);
    EXPECT_EQ(Changes().at(0), "set_win_streak_data");
    EXPECT_EQ(Json::Parse(PayloadOf("set_tutorial_data"))["Value"]["VersionNo"].AsWhole(), 100);
}

TEST_F(RequestQueueTests, AWriteOfAnEarlierRunNamesNoOtherDocumentsVersion)
{
    LoadAndSettle();
    Get<Web>().IsUnplugged = true;
    Get<IStorageApi>().Set(Get<TutorialData>(), true).Forget();
    Get<IStorageApi>().Set(Get<WinStreakData>(), true).Forget();
    Step();
    KillAndStart();
    Say("set_tutorial_data", R"({"Value": {"VersionNo": 1}, "Version": "of-tutorials"})");
    ASSERT_TRUE(Load());
    Step(2 * Second);
    EXPECT_TRUE(Json::Parse(PayloadOf("set_win_streak_data"))["Version"].IsNull());
}

TEST_F(RequestQueueTests, ADocumentOfWhichTheServerHasAnOlderCopyIsSentByItself)
{
    Say("get_tutorial_data", R"({"Value": {"VersionNo": 50}, "Version": "50"})");
    LoadAndSettle();
    for (int change = 0; change < 10; ++change) Get<IStorageApi>().Set(Get<TutorialData>(), false).Forget();
    Step();
    EXPECT_EQ(Changes(), Texts{});
    KillAndStart();
    ASSERT_TRUE(Load());
    Step(2 * Second);
    EXPECT_EQ(Changes(), Texts{"set_tutorial_data"});
    EXPECT_EQ(Json::Parse(PayloadOf("set_tutorial_data"))["Version"].AsText(), "50");
}

TEST_F(RequestQueueTests, AChangeNeverCountsAsOlderThanTheOneBefore)
{
    Say("get_tutorial_data", R"({"Value": {"VersionNo": 18446744073709551615}})");
    LoadAndSettle();
    Get<IStorageApi>().Set(Get<TutorialData>(), true).Forget();
    Step(Second);
    EXPECT_EQ(Json::Parse(PayloadOf("set_tutorial_data"))["Value"]["VersionNo"].AsBigWhole(), UINT64_MAX);
}

TEST_F(RequestQueueTests, ATournamentsClockIsTheServersAlsoWhenItsNumberWasHigher)
{
    Say("get_royal_league_time", R"({"Value": {"VersionNo": 9, "UnlockLevel": 70}})");
    LoadAndSettle();
    Say("get_royal_league_time", R"({"Value": {"VersionNo": 1, "UnlockLevel": 50}})");
    Get<OfflineDataValidator>().CatchUp();
    Step(Second);
    EXPECT_EQ(Get<RoyalLeagueTime>().UnlockLevel(), 50);
    EXPECT_EQ(Changes(), Texts{});
}

TEST_F(RequestQueueTests, AFailureHoldsAllBackAndAFaultIsDropped)
{
    LoadAndSettle();
    Break("generic_sink");
    SinkForLevel(1);
    Get<IRecordApi>().AddRecord(BankItem{"Star", 1}).Forget();
    Step(10 * Second);
    EXPECT_EQ(Changes(), Texts{"generic_sink"});
    Step(Second);
    EXPECT_EQ(Changes(), (Texts{"generic_sink", "generic_sink"}));

    Server.Answer("/call/generic_sink", ScriptedServer::Fault());
    KillAndStart();
    ASSERT_TRUE(Load());
    Step(Second);
    EXPECT_EQ(Changes(), (Texts{"generic_sink", "generic_sink", "generic_sink", "records_add"}));
    EXPECT_EQ(Get<OfflineBank>().GetPendingRequestCount(), -1);

    std::set<std::string> ids;
    for (const WebRequest& request : Server.Requests)
        for (const auto& [name, value] : request.Headers)
            if (name == "X-Request-Id") ids.insert(value);
    EXPECT_EQ(ids.size(), 2u) << "a request keeps its id, also across runs";
}

TEST_F(RequestQueueTests, WhatTheServerRefusesIsTakenBackWithAllThatWasPaidForByIt)
{
    LoadAndSettle();
    Server.Answer("/call/generic_sink", ScriptedServer::Fault());
    Bank().Exchange(BankItem{"Coin", 100}, BankItem{"Gem", 1}).Forget();
    Bank().Source(BankItem{"Key", 1}).Forget();
    EXPECT_EQ(Get<UserWallet>().Wallet().ToString(), "[Level:7, Coin:400, Heart:2, Gem:1, Key:1]");
    Step(12 * Second);
    EXPECT_EQ(Changes(), (Texts{"generic_sink", "generic_source"}));
    EXPECT_EQ(PayloadOf("generic_source"), R"({"Items":[{"Id":"Key","Value":1}],"Meta":null})");
    EXPECT_EQ(Get<UserWallet>().Wallet().ToString(), "[Level:7, Coin:500, Heart:2]");
}

// The server counts each level once.
TEST_F(RequestQueueTests, AWinOfALevelThatAnotherDeviceHasPassedArrivesWithItsPrice)
{
    LoadAndSettle();
    StartOffline();
    ASSERT_TRUE(Load());
    SinkForLevel(7);
    Get<IRecordApi>().AddRecord(BankItemsDTO({"Level", 1}).WithMeta("level", 7)).Forget();
    Say("wallet_get", R"({"Wallet": {"Level": 15}})");
    Get<Web>().IsUnplugged = false;
    Step(12 * Second);
    EXPECT_EQ(Changes(), (Texts{"generic_sink", "records_add"}));
}

TEST_F(RequestQueueTests, TheServersWalletNeverUndoesAChange)
{
    LoadAndSettle();
    Break("generic_sink");
    for (int frames = 0; frames < 6; ++frames)  // before, during and after the read
    {
        SCOPED_TRACE(frames);
        SetUp();
        ASSERT_TRUE(Load());
        Step(frames);
        Bank().Sink(BankItem{"Coin", 100}).Forget();
        Step(15 * Second);
        EXPECT_EQ(Owned("Coin"), 400);
    }
    for (const char* unusable : {"", "{}", R"({"Wallet": "none"})", "{"})
    {
        SCOPED_TRACE(unusable);
        Say("generic_sink", "");
        Say("wallet_get", unusable);
        Start();
        ASSERT_TRUE(Load());
        Step(15 * Second);
        EXPECT_EQ(Owned("Coin"), 400);
        EXPECT_FALSE(Get<OfflineDataValidator>().IsDone());
    }
}

TEST_F(RequestQueueTests, HeartsOfAFutureThatWasTakenBackAreTakenBackToo)
{
    LoadAndSettle();
    Get<Clock>().Set(Today + std::chrono::hours(24));
    Step(Second);
    EXPECT_EQ(Owned("Heart"), 5);
    Get<Clock>().Set(Today);
    Step(Second);
    EXPECT_EQ(Owned("Heart"), 2);
}

TEST_F(RequestQueueTests, HeartsComeBackAsTheServerDefinesThem)
{
    Say("get_bank_defs", GZip::Zip(R"({"Value": {"Currencies": {"Heart": {"Id": "Heart", "HasMax": true,
        "MaxCapacity": 8, "IsAutoSource": true, "AutoSourceInterval": 60}}}})"));
    LoadAndSettle();
    Get<Clock>().Set(Today + std::chrono::hours(1));
    Step(2 * Second);
    EXPECT_EQ(Owned("Heart"), 8);
}

TEST_F(RequestQueueTests, FetchingAGrantedPrizeDropsNoRequestAndTakesNoOlderWallet)
{
    LoadAndSettle();
    auto& validator = Get<OfflineDataValidator>();
    for (int level : {5, 6}) SinkForLevel(level);  // the server is at 7
    validator.SyncAgain();
    Step(15 * Second);
    EXPECT_EQ(Changes(), (Texts{"generic_sink", "generic_sink"}));

    for (int frames = 0; frames < 6; ++frames)  // before, during and after an earlier read
    {
        validator.SyncAgain();
        Step(frames);
        Say("wallet_get", Format("{0}{1}{2}", R"({"Wallet": {"Coin": )", frames, "}}"));
        validator.SyncAgain();
        Step(15 * Second);
        EXPECT_EQ(Owned("Coin"), frames);
    }

    Say("wallet_get", "");
    validator.SyncAgain();
    Step(Second);
    Say("wallet_get", R"({"Wallet": {"Coin": 70}})");
    validator.SyncAgain();  // does not wait for the pause after the failed read
    Step(Second);
    EXPECT_EQ(Owned("Coin"), 70);
}

TEST_F(RequestQueueTests, ADocumentThatCannotBeReadKeepsTheWalletFromNobody)
{
    LoadAndSettle();
    Say("get_tutorial_data", "{");
    Say("wallet_get", R"({"Wallet": {"Coin": 70}})");
    Get<OfflineDataValidator>().CatchUp();
    Step(Second);
    EXPECT_EQ(Owned("Coin"), 70);
}

TEST_F(RequestQueueTests, ANewerDocumentIsToldOfAlsoWhenTheWalletCannotBeRead)
{
    LoadAndSettle();
    Watch<DoneWalletUpdate>();
    Say("get_tutorial_data", R"({"Value": {"VersionNo": 9}})");
    Break("wallet_get");
    Get<OfflineDataValidator>().CatchUp();
    Step(Second);
    EXPECT_EQ(Published, "DoneWalletUpdate ");
}

TEST_F(RequestQueueTests, WhatCanNeverBeSentHoldsNothingBack)
{
    auto& preferences = Get<PlayerPrefsPro>();
    preferences.SetString(
        "PendingRequests", R"([{"Func": "Steal", "Index": 5}, {"Func": "Sink", "DTO": 1, "Index": 6}])");
    preferences.SetString("StorageRequests", R"([{"Func": "Set", "DTO": {}, "Type": "Retired", "Index": 7}])");
    preferences.SetString("PendingRequests_Events", "null");
    preferences.SetString("PendingRequests_Records", R"([{"Func": )");
    preferences.Save();
    KillAndStart();
    ASSERT_TRUE(Load());
    SinkForLevel(9);
    Step(Second);
    EXPECT_EQ(Changes(), Texts{"generic_sink"});
    EXPECT_TRUE(WasLogged("Function Steal not found"));
    EXPECT_TRUE(WasLogged("Json Data of OfflineEvents is corrupted."));
    EXPECT_TRUE(WasLogged("Json Data of OfflineRecord is corrupted."));
}

TEST_F(RequestQueueTests, FreeHeartsAreNotChargedLaterAndAResetNeedsTheServer)
{
    LoadAndSettle();
    Bank().Source(BankItem{"InfiniteHeart", 1}).Forget();
    Bank().Sink(BankItemsDTO({{"Heart", 1}, {"Coin", 1}})).Forget();
    Step(Second);
    EXPECT_EQ(PayloadOf("generic_sink").find("Heart"), std::string::npos);
    EXPECT_THROW(Bank().BundleOpen("chest").Forget(), std::logic_error);

    Await(Get<IConnection>().Disconnect());
    Get<Web>().IsUnplugged = true;
    EXPECT_FALSE(Await(Bank().ResetProgress()).IsSuccessful());
    EXPECT_EQ(Owned("Level"), 7);
    Get<Web>().IsUnplugged = false;
    EXPECT_TRUE(Await(Bank().ResetProgress()).IsSuccessful());
    EXPECT_EQ(Owned("Level"), 0);
}

#include "App/GameWorld.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Analytics/Reports/ReportClient.h"
#include "Common/Analytics/ZazuConfigManager.h"
#include "Engine/Base/Clock.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/Web.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <regex>

// Plays the operators' servers, on an address of its own.
struct OperatorsServer : IWebTransport
{
    std::function<std::optional<WebAnswer>(const WebRequest&)> Answer = [](auto&) { return WebAnswer::Of(200, ""); };
    std::vector<WebRequest> Requests;

    void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> pending) override
    {
        Requests.push_back(request);
        if (auto answer = Answer(request)) pending->Set(*answer);
    }
    std::unique_ptr<ISocketPeer> Connect(const WebRequest&, std::shared_ptr<SocketInbox>) override { return nullptr; }
    std::string Bodies() const
    {
        std::string all;
        for (const WebRequest& request : Requests) all += request.Body + " ";
        return all;
    }
};

struct ReportTests : GameWorld
{
    OperatorsServer Operators;
    OwnedScope Own;  // a client beside the game's, which therefore has nothing queued

    ~ReportTests() override { Running.reset(); }
    ReportClient& StartClient()
    {
        Get<Web>().Route("operators:1", Operators);
        Own = Scope::Open(Running->Project(), [this](Scope& scope) {
            scope.Add<ReportClient>(Get<Web>(), Get<Device>(), Get<PlayerPrefsPro>(), "http://operators:1");
        });
        return Own->Get<ReportClient>();
    }
    void Pass(double seconds) { Step(int(seconds * 60)); }
};

TEST_F(ReportTests, ALevelsRecordHasExactlyTheServersForm)
{
    Get<Web>().IsUnplugged = true;
    auto& record = Get<ProgressionDataManager>();
    record.OnExtraMovesBuyed();  // before any level: nothing
    Get<CurrentLevel>().AnalyticLevelId = 6;
    Get<CurrentLevel>().LevelType = LevelType::Normal;
    record.OnLevelStarted("3", "7");
    record.BoostersOnStart({"Rocket"});
    record.OnPowerUpUsed(Core::PowerUpType::Column);
    record.OnPowerUpBuyed("RowPowerUp");
    record.OnBoosterCreated("Propeller", 2);
    EXPECT_FALSE(record.OnBoosterCreated("Bomb", 1) || record.OnPieceDestroyed("Red", 3));
    record.OnLevelEnded(LevelCompletionState::Lost, 0, {{"Blue", 4}});
    record.OnLevelEnded(LevelCompletionState::Left, 0, {{"Blue", 4}});  // the game is quit after that

    auto queued = FromJson<std::vector<std::string>>(Get<PlayerPrefsPro>().GetString("UnSendData"));
    ASSERT_EQ(queued.size(), 1u);
    std::string text = std::regex_replace(queued[0], std::regex(R"(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\dZ)"), "TIME");
    text = std::regex_replace(text, std::regex(R"x(("ProgressionID":")[0-9a-f-]{36})x"), "$1GUID");
    text = std::regex_replace(text, std::regex(R"x(("(user_id|user_name|build|package_name)":)[^,]+)x"), "$1_");
    EXPECT_EQ(text,
        R"({"level_index":6,"random_seed":0,"level_type":"Normal","user_id":_,"user_name":_,"timestamp":"TIME",)"
        R"("duration":0,"level":"7","level_id":"3","build":_,"unused_moves":0,"extra_moves":0,"is_finished":"Lost",)"
        R"("remaining_goals":"[{\"id\":\"Blue\",\"count\":4}]","explode_cell":0,"column":1,"row":0,"shuffle":0,)"
        R"("booster":["Rocket"],"power_up_buyed":{"explode_cell":0,"column":0,"row":1,"shuffle":0},"package_name":_,)"
        R"("store_name":"GooglePlay","piece_made_count":[{"id":"Propeller","count":2},{"id":"Bomb","count":1}],)"
        R"("butler":0,"ProgressionID":"GUID"})");
    EXPECT_EQ(Get<PlayerPrefsPro>().GetInt("LastLevelLostCount"), 1);
}

TEST_F(ReportTests, TheBoardIsToldWhatTheRunningEventCollects)
{
    auto& record = Get<ProgressionDataManager>();
    for (auto [time, propellers, greens] :
        {std::tuple{"2024-05-01T12:00:00Z", true, false}, std::tuple{"2024-05-03T12:00:00Z", false, true}})
    {
        Get<Clock>().Set(*Get<Clock>().ReadIso(time));
        record.OnLevelStarted("3", "7");
        EXPECT_EQ(record.OnBoosterCreated("Propeller", 1), propellers) << time;
        EXPECT_EQ(record.OnPieceDestroyed("Green", 3), greens) << time;
        record.OnWinRecorded();
        EXPECT_FALSE(record.OnBoosterCreated("Propeller", 1) || record.OnPieceDestroyed("Green", 3)) << time;
    }
}

TEST_F(ReportTests, WhatWasQueuedOfflineArrivesNewestFirstAfterARestart)
{
    Get<Web>().IsUnplugged = true;
    ReportClient& client = StartClient();
    for (const char* report : {"1", "2", "3"}) client.Enqueue(ReportClient::Queue::Progression, report);
    client.Enqueue(ReportClient::Queue::Purchase, "kept");
    Pass(1);
    Own.reset();

    Get<Web>().IsUnplugged = false;
    StartClient();
    Pass(4);
    EXPECT_EQ(Operators.Bodies(), "3 ");
    Pass(20);
    EXPECT_EQ(Operators.Bodies(), "3 2 1 ");
    EXPECT_EQ(Operators.Requests[0].Address, "http://operators:1/setdatanew");
    EXPECT_FALSE(Get<PlayerPrefsPro>().HasKey("UnSendData"));
}

TEST_F(ReportTests, AFullQueueDropsItsOldestAlsoWhileOneIsSent)
{
    ReportClient& client = StartClient();
    auto queue = [&](int first, int end) {
        for (int i = first; i < end; ++i) client.Enqueue(ReportClient::Queue::Progression, std::to_string(i));
    };
    queue(0, 250);
    Operators.Answer = [&](auto& request) {
        if (request.Body == "249") queue(250, 260);
        return WebAnswer::Of(200, "");
    };
    Pass(1);
    const auto kept = FromJson<std::vector<std::string>>(Get<PlayerPrefsPro>().GetString("UnSendData"));
    EXPECT_EQ(kept.size(), 249u);
    EXPECT_EQ(kept.front(), "10");
    EXPECT_EQ(std::ranges::count(kept, "249"), 0);
    EXPECT_EQ(kept.back(), "259");
}

TEST_F(ReportTests, AServerThatRefusesOrHangsLosesNoReportAndIsNotPressed)
{
    ReportClient& client = StartClient();
    client.Enqueue(ReportClient::Queue::Progression, "level");
    client.Enqueue(ReportClient::Queue::MiniGame, "game");
    Operators.Answer = [](auto&) { return std::nullopt; };
    Pass(12);
    EXPECT_EQ(Operators.Bodies(), "level ");

    Operators.Requests.clear();
    Operators.Answer = [](auto& request) { return WebAnswer::Of(request.Body == "level" ? 500 : 200, ""); };
    Pass(15);
    EXPECT_EQ(Operators.Bodies(), "level game level ");
    EXPECT_EQ(Get<PlayerPrefsPro>().GetString("UnSendData"), R"(["level"])");
}

TEST_F(ReportTests, AConfigurationIsTheFirstRecordOfItsClassOrNothing)
{
    Get<Web>().Route("operators:1", Operators);
    auto& table =
        Running->Project().Add<ZazuConfigManager>(Get<Web>(), Get<Device>(), "http://operators:1", "t", "key");
    struct Case
    {
        int Status;
        const char* Body;
        std::optional<std::string> Config;
    };
    for (const Case& c : {Case{200, R"({"list":[{"Id":1,"Config":"a"},{"Config":"b"}],"pageInfo":{}})", "a"},
             {200, R"({"list":[{"Config":null}]})", {}}, {200, R"({"list":[]})", {}}, {200, "<html>", {}},
             {403, R"({"list":[{"Config":"a"}]})", {}}})
    {
        Operators.Answer = [c](auto&) { return WebAnswer::Of(c.Status, c.Body); };
        auto fetched = table.GetConfig("Vibration");
        ASSERT_TRUE(StepUntil([&] { return !fetched.IsPending(); }));
        EXPECT_EQ(fetched.operator co_await().await_resume(), c.Config) << c.Body;
    }
    EXPECT_EQ(Operators.Requests[0].Address, "http://operators:1/api/v2/tables/t/records?where=(Class,eq,Vibration)");
    EXPECT_EQ(Operators.Requests[0].HeaderOf("xc-token"), "key");
}

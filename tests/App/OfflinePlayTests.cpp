/*
 * Checks that what a player wins and buys without a connection reaches the server once, in order,
 * and survives restarts. WinAndBuy issues four requests and notes their ids from the stored queues
 * before the game steps; SendAll steps until the queues are empty. KillAndPlayOn moves the game to
 * a copy of its data, as after a crash. The first test runs a server of its own on a port, the
 * others use the one inside the game and make it lose or hold answers, or take its database away.
 */
#include "App/GameWorld.h"
#include "App/RemoteServer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Offline/PendingOfflineRequest.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Server/GameServer.h"
#include "Server/Hosting/InProcessServer.h"
#include <fstream>
#include <thread>

struct OfflinePlayTests : GameWorld
{
    TemporaryFolder Folders;
    int Runs = 0;

    // The game has to end before its folder goes: Folders belongs to this struct and is destroyed
    // before the members of the base.
    void TearDown() override { Running.reset(); }

    // Each run begins with a copy of what the one before has on the disk, which so gets no chance to save.
    void KillAndPlayOn(int port)
    {
        Launch launch;
        launch.Headless = true;
        launch.Server = "127.0.0.1:" + std::to_string(port);
        launch.Data = Folders.Path() / std::to_string(++Runs);
        // Copied while the old game still runs, since ending it first might save more. The first
        // run has nothing to take over and begins with an empty folder.
        if (Runs > 1) copy(Get<Files>().Data(), launch.Data, std::filesystem::copy_options::recursive);
        Running.reset();
        Running = std::make_unique<Game>(launch);
    }

    // The purchase can be paid only from the prize before it.
    void WinAndBuy()
    {
        // None of the four is awaited, so they pile up in the queues. One round adds a level, a
        // bomb and 5000 - 4900 = 100 coins.
        Get<IRecordApi>().AddRecord(BankItemsDTO({{"Level", 1}, {"Coin", 5000}})).Forget();
        Get<IStorageApi>().Set(Get<WinStreakData>(), true).Forget();
        Get<IBankApi>().Sink(BankItem{"Coin", 4900}).Forget();
        Get<IBankApi>().Source(BankItem{"Bomb", 1}).Forget();
        // Read before the step below, while the requests still lie in the queues. The map sorts by
        // index across all three, and reading an older request again just writes the same id.
        for (const char* queue : {"PendingRequests", "PendingRequests_Records", "StorageRequests"})
        {
            const Json stored = Json::Parse(Get<PlayerPrefsPro>().GetString(queue));
            for (const auto& request : FromJson<std::vector<PendingOfflineRequest>>(stored))
                Queued[request.Index] = request.Stamp.Id;
        }
        Step();
    }
    std::map<uint64_t, std::string> Queued;  // ids in the order of the requests

    bool SendAll()
    {
        return StepUntil([&] { return !Get<OfflineDataValidator>().ExistAnyPendingRequest(); }, 120);
    }
    std::string Owned() { return Get<UserWallet>().Wallet().ToString(); }
};

TEST_F(OfflinePlayTests, TheServerGetsEveryRequestOnceAndInOrder)
{
    Files files(Folders.Path(), "assets");
    const Assets assets(files);
    auto settings = Server::ServerSettings::Read(assets);
    settings.File = Folders.Path() / "server.db";
    settings.HasSampleWorld = false;
    // Optional, so that the server can be destroyed to play offline and built again later.
    std::optional<RemoteServer> server(std::in_place, assets, settings, 0);
    // Port 0 lets the system choose a free one; the later server must take the same number, as the
    // game is sent back to it.
    const int port = server->Http.Port();

    KillAndPlayOn(port);
    WinAndBuy();
    ASSERT_TRUE(SendAll());
    WinAndBuy();
    Step(6);  // part of it is on its way
    server.reset();

    for (int run = 0; run < 2; ++run)
    {
        const std::string left = Owned();
        KillAndPlayOn(port);
        // The wallet read from the copied data must already include what the server has not
        // confirmed.
        EXPECT_EQ(Owned(), left);
        WinAndBuy();
    }

    const std::string left = Owned();
    server.emplace(assets, settings, port);
    KillAndPlayOn(port);
    ASSERT_TRUE(StepUntil([&] { return Get<OfflineDataValidator>().IsDone(); }, 120));
    EXPECT_EQ(Get<SyncUserWallet>().Wallet.ToString(), left);
    EXPECT_EQ(Owned(), left);
    // Four rounds of one level each: one sent, one cut off halfway and two offline.
    EXPECT_EQ(Get<UserWallet>()["Level"], 4);

    // Ends the serving thread but keeps the rules and the database, which are read next.
    server->Stop();
    std::vector<std::string> sent, carriedOut;
    for (const auto& [index, id] : Queued) sent.push_back(id);
    server->Rules.Act(0, 0, [&](Server::Call& call) {
        auto rows = call.Db.Query("SELECT request FROM answers WHERE status = 200 ORDER BY id");
        while (rows.Next()) carriedOut.push_back(rows.Text(0));
    });
    // Four rounds of four requests.
    ASSERT_EQ(sent.size(), 16u);
    // Drops what was carried out before the first noted request. Were that one missing, everything
    // would be dropped and the comparison would fail.
    carriedOut.erase(carriedOut.begin(), std::ranges::find(carriedOut, sent.front()));  // a first start joins events
    // Equal lists rule out a lost, a repeated and a misplaced request at once.
    EXPECT_EQ(carriedOut, sent);
    EXPECT_EQ(Errors(), "");
}

TEST_F(OfflinePlayTests, ARequestWhoseAnswerWasLostCountsOnce)
{
    auto& server = Get<Server::InProcessServer>();
    for (const char* procedure : {"records_add", "generic_sink"})
        server.FailNext(procedure, Server::InProcessServer::Failure::AnswerLost);
    WinAndBuy();
    ASSERT_TRUE(SendAll());
    // One round calls both procedures once, and both are sent again after the lost answer: 2 + 2.
    EXPECT_EQ(server.Count("records_add") + server.Count("generic_sink"), 4);

    const std::string left = Owned();
    Start();
    EXPECT_EQ(Get<SyncUserWallet>().Wallet.ToString(), left);
}

TEST_F(OfflinePlayTests, AnOlderListOfEventsUndoesNothing)
{
    // The first synchronisation must be over, or its own read of the events would be taken for the
    // one held below.
    ASSERT_TRUE(StepUntil([&] { return Get<OfflineDataValidator>().IsDone() && SendAll(); }, 30));
    auto& server = Get<Server::InProcessServer>();
    const int reads = server.Count("events_get_all");
    server.Hold("events_get_all");
    Get<OfflineDataValidator>().SyncAgain();
    // The read must have reached the server before the join, or its list would not be the older
    // one.
    ASSERT_TRUE(StepUntil([&] { return server.Count("events_get_all") > reads; }));

    Wait(Get<IEventsApi>().Join(JoinDTO("DailyReward1", "DailyRewardNew", Get<Clock>(), server.Now())));
    ASSERT_TRUE(SendAll());
    server.Release("events_get_all");
    // Lets the late list arrive; the event joined in the meantime must still be active.
    Step(10);
    EXPECT_TRUE(Get<UserEventList>().GetActiveByAlias("DailyRewardNew"));
}

TEST_F(OfflinePlayTests, ALostDatabaseIsNotReplacedByAnEmptyOne)
{
    WinAndBuy();
    const std::string left = Owned();
    Running.reset();
    const Path database = Data / "server.db", elsewhere = Data / "elsewhere";
    rename(database, elsewhere);
    EXPECT_THROW(Start(), std::runtime_error);
    // An empty file must be refused just like a missing one.
    std::ofstream(database).close();
    EXPECT_THROW(Start(), std::runtime_error);

    // Takes the place of the empty file, so the next start finds the old data again.
    rename(elsewhere, database);
    Start();
    EXPECT_EQ(Owned(), left);
}

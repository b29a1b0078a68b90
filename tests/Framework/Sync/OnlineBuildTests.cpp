#include "Engine/Data/FullDisk.h"
#include "Framework/Bank/BundleManager.h"
#include "Framework/Bank/CollectibleManager.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Bank/ItemManager.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Network/Connection.h"
#include "Framework/Network/Protocol.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Player/PlayerWorld.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Sync/OnlineObjectLoading.h"
#include <set>

using OnlineBuildTests = OnlinePlayerWorld;

TEST_F(OnlineBuildTests, AllReadsRunTogetherAndAFailedLoadingCanBeRepeated)
{
    auto& loading = Get<OnlineObjectLoading>();
    std::string told;
    Texts reads;
    for (const OnlineStorageObject* object : Project->All<OnlineStorageObject>()) reads.push_back(object->GetRPC());
    Get<Topic<DoneOnlineObjectLoad>>().Subscribe(
        {}, [&](auto& done) { told += done.Successful ? "done " : "failed "; });
    loading.Error.Subscribe({}, [&](auto&) { told += "error "; });
    loading.Complete.Subscribe({}, [&](auto&) { told += "complete "; });

    Get<Web>().IsUnplugged = true;
    EXPECT_FALSE(Load());
    EXPECT_EQ(std::exchange(told, ""), "failed error ");

    Get<Web>().IsUnplugged = false;
    Server.Answer("/call/events_get_all", std::nullopt);
    Break("get_merge_data");
    const Task<bool> failing = LoadPlayerData(*Project);
    Step(Second);
    EXPECT_EQ(Called(), reads);
    EXPECT_EQ(loading.Loaded(), 0) << "the first has not answered";
    EXPECT_FALSE(Await(failing));
    EXPECT_EQ(loading.Loaded(), loading.Total());
    EXPECT_EQ(std::exchange(told, ""), "failed error failed ");

    Forget();
    loading.AsyncLoading = false;
    Say("events_get_all", "{}");
    EXPECT_FALSE(Load());
    EXPECT_EQ(Called().back(), "get_merge_data") << "one after the other, it ends at the first failure";
    Say("get_merge_data", "");
    told.clear();
    EXPECT_TRUE(Load());
    EXPECT_EQ(told, "done complete ");
    EXPECT_FALSE(exists(Data / "object-cache"));
}

TEST_F(OnlineBuildTests, AServerThatIsOlderThanTheGameKeepsNobodyOut)
{
    const WebAnswer unknown = WebAnswer::Of(404, R"({"IsFault": true, "Error": "there is no such procedure"})");
    Server.Answer("/call/get_tutorial_data", unknown);
    EXPECT_TRUE(Load());
    EXPECT_EQ(Get<TutorialData>().State, OnlineObjectState::Loaded);
    Server.Answer("/call/wallet_get", unknown);
    EXPECT_FALSE(Load());
}

TEST_F(OnlineBuildTests, AnAnswerThatALaterOneHasOvertakenIsNotShown)
{
    auto& wallet = Get<UserWallet>();
    Server.Answer("/call/wallet_get", std::nullopt);
    const Task<Response> early = Get<IStorageSync>().OnlineGet(wallet);
    Step(5);
    Say("wallet_get", R"({"Wallet": {"Coin": 7}})");
    EXPECT_TRUE(Await(Get<IStorageSync>().OnlineGet(wallet)).IsSuccessful());
    Server.Unanswered->Set(ScriptedServer::Payload(R"({"Wallet": {"Coin": 3}})"));
    EXPECT_TRUE(Await(early).IsSuccessful());
    EXPECT_EQ(wallet["Coin"], 7);
    EXPECT_EQ(wallet.State, OnlineObjectState::Loaded);

    Server.Answer("/call/wallet_get", std::nullopt);
    const Task<Response> beforePayment = Get<IStorageSync>().OnlineGet(wallet);
    Step(5);
    const auto outdated = Server.Unanswered;
    EXPECT_TRUE(Await(Get<IBankApi>().Sink(BankItem{"Coin", 5})).IsSuccessful());
    outdated->Set(ScriptedServer::Payload(R"({"Wallet": {"Coin": 7}})"));
    EXPECT_TRUE(Await(beforePayment).IsSuccessful());
    EXPECT_EQ(wallet["Coin"], 2);

    Server.Answer("/call/generic_sink", std::nullopt);
    const Task<Response> payment = Get<IBankApi>().Sink(BankItem{"Coin", 1});
    Step(5);
    const auto late = Server.Unanswered;
    Say("wallet_get", R"({"Wallet": {"Coin": 1}})");
    EXPECT_TRUE(Await(Get<IStorageSync>().OnlineGet(wallet)).IsSuccessful());
    Server.Answer("/call/wallet_get", std::nullopt);
    late->Set(ScriptedServer::Payload(""));
    EXPECT_TRUE(Await(payment).IsSuccessful());
    EXPECT_EQ(wallet["Coin"], 1);
}

TEST_F(OnlineBuildTests, AnObjectIsLoadedOnceTheLastReadHasEnded)
{
    LoadAndSettle();
    auto& friends = Get<FriendList>();
    Server.Answer("/call/friends_get", std::nullopt);
    const Task<Response> early = Get<IStorageSync>().OnlineGet(friends);
    Step(5);
    const auto earlyAnswer = Server.Unanswered;
    const Task<Response> late = Get<IStorageSync>().OnlineGet(friends);
    Step(5);
    earlyAnswer->Set(ScriptedServer::Payload("{}"));
    EXPECT_TRUE(Await(early).IsSuccessful());
    EXPECT_NE(friends.State, OnlineObjectState::Loaded) << "who waits for it would show what has changed since";
    Server.Unanswered->Set(ScriptedServer::Payload("{}"));
    EXPECT_TRUE(Await(late).IsSuccessful());
    EXPECT_EQ(friends.State, OnlineObjectState::Loaded);
}

TEST_F(OnlineBuildTests, OnlyANewerDocumentIsTaken)
{
    struct Case
    {
        const char *Value, *Logged;
        bool IsTaken = false;
    };
    auto& tutorials = Get<TutorialData>();
    for (const Case& each : {Case{R"("Value": {"VersionNo": 6, "PassedTutorials": ["a"]})", "", true},
             {R"("Value": {"VersionNo": 5, "PassedTutorials": ["a"]})", "ServerVersion: 5 ClientVersion: 5"},
             {R"("Value": {"VersionNo": -1, "PassedTutorials": ["a"]})", "Cannot Parse VersionNo: "},
             {R"("Value": {"PassedTutorials": ["a"]})", ""}, {R"("Value": null)", ""},
             {R"("Other": 1)", "Value was not found"}})
    {
        SCOPED_TRACE(each.Value);
        Forget();
        tutorials.Clear();
        tutorials.VersionNo = 5;
        tutorials.Version.clear();
        Say("get_tutorial_data", std::string(R"({"Version": 7, )") + each.Value + "}");
        EXPECT_TRUE(Await(Get<IStorageSync>().Get(tutorials)).IsSuccessful());
        EXPECT_EQ(tutorials.IsTutorialPassed("a"), each.IsTaken);
        EXPECT_EQ(tutorials.Version, "7");
        EXPECT_EQ(tutorials.State, OnlineObjectState::Loaded);
        EXPECT_TRUE(*each.Logged ? WasLogged(each.Logged) : Lines.Faults().empty());
    }
    Await(Get<IStorageApi>().Set(tutorials, true));
    EXPECT_EQ(
        PayloadOf("set_tutorial_data"), R"({"Value":{"VersionNo":6,"PassedTutorials":[]},"Version":"7","Auth":null})");

    Say("get_bank_defs", GZip::Zip(R"({"Value": {"Currencies": 3}})"));
    EXPECT_THROW(Await(Get<IStorageSync>().Get(Get<BankDef>())), BadData);
    EXPECT_EQ(Get<BankDef>().State, OnlineObjectState::Failed) << "nobody waits for it for ever";
}

TEST_F(OnlineBuildTests, AChangeIsShownAsExpectedAndThenAsTheServerHasIt)
{
    LoadAndSettle();
    Watch<DoneWalletUpdate, NeedWalletUpdate>();
    Await(Bank().Sink(BankItem{"Coin", 600}));
    EXPECT_EQ(Owned("Coin"), -100);
    Step(10);
    EXPECT_EQ(Owned("Coin"), 500);
    EXPECT_EQ(Published, "DoneWalletUpdate NeedWalletUpdate DoneWalletUpdate ");

    Forget();
    Break("wallet_get");
    Await(Bank().Source(BankItem{"Gem", 2}, false));
    Step(Second);
    EXPECT_EQ(Owned("Gem"), 2);
    EXPECT_EQ(Called(), Texts(5, "wallet_get")) << "what the server has granted is not sent to it; five reads, no more";

    Server.Answer("/call/generic_sink", std::nullopt);
    const Task<Response> payment = Bank().Sink(BankItem{"Coin", 1});
    Step(5);
    const auto late = Server.Unanswered;
    Say("wallet_get", R"({"Wallet": {"Coin": 499}})");
    Get<OfflineDataValidator>().SyncAgain();
    Step(Second);
    Break("wallet_get");
    late->Set(ScriptedServer::Payload(""));
    Await(payment);
    EXPECT_EQ(Owned("Coin"), 499) << "a payment under way is not counted twice";
}

TEST_F(OnlineBuildTests, BankCallsWaitForEachOther)
{
    LoadAndSettle();
    Server.Answer("/call/generic_sink", std::nullopt);
    const Task<Response> sink = Bank().Sink(BankItem{"Coin", 1}), source = Bank().Source(BankItem{"Gem", 1});
    Step(Second);
    EXPECT_EQ(Called(), Texts{"generic_sink"});
    EXPECT_THROW(Await(sink), ResponseException);
    EXPECT_EQ(Owned("Coin"), 500);
    EXPECT_TRUE(Await(source).IsSuccessful());
}

TEST_F(OnlineBuildTests, EveryOperationCallsItsProcedureAndAsksForItsReads)
{
    struct Case
    {
        std::function<Task<>()> Operation;
        const char *Procedure, *Payload, *Needs;
    };
    LoadAndSettle();
    Watch<NeedWalletUpdate, NeedBundleUpdate, NeedEventsUpdate>();
    auto& bundles = Get<BundleManager>();
    auto& events = Get<EventManager>();
    constexpr const char* Opened = "NeedWalletUpdate NeedBundleUpdate NeedWalletUpdate ";
    constexpr const char* WalletTwice = "NeedWalletUpdate NeedWalletUpdate ";
    constexpr const char* NoItems = R"({"Items":[],"Meta":null})";
    const Case cases[] = {{[&] {
                               return bundles.SourceBundle({"Chest", {}});
                           },
                              "bundles_source", R"({"BundleId":"Chest","Meta":null})", Opened},
        {[&] { return bundles.OpenBundle("b1"); }, "bundles_open", "b1", Opened},
        {[&] { return bundles.ForceOpenBundle("b1"); }, "bundles_force_open", "b1", Opened},
        {[&] { return bundles.ActivateBundle("b1"); }, "bundles_activate", "b1", "NeedWalletUpdate NeedBundleUpdate "},
        {[&] {
             return bundles.ReduceBundleUnlockTime({"b1", 9});
         },
            "bundles_reduce_time", R"({"BundleId":"b1","ReduceTime":9})", "NeedWalletUpdate NeedBundleUpdate "},
        {[&] { return Get<ItemManager>().SourceItems({}); }, "generic_source", NoItems, WalletTwice},
        {[&] { return Get<ItemManager>().SinkItems({}); }, "generic_sink", NoItems, WalletTwice},
        {[&] { return Get<CollectibleManager>().SourceCollectibles({}); }, "generic_source", NoItems, WalletTwice},
        {[&] { return events.AddRecord({}); }, "records_add", NoItems, WalletTwice},
        {[&] { return events.ClaimPrize("Hunt", ""); }, "events_claim",
            R"({"EventId":"Hunt","MissionId":"","MidNightTs":1714595400})", "NeedWalletUpdate "},
        {[&] { return events.RegisterInEvent("Hunt"); }, "events_join",
            R"({"Id":"Hunt","AliasId":"Hunt","MidNightTs":1714595400})", ""},
        {[&] {
             return events.ClaimPendingPrizes({{"p1", {}}, {"p2", {}}});
         },
            "prizes_claim", R"(["p1","p2"])", "NeedWalletUpdate NeedBundleUpdate NeedEventsUpdate "}};
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.Procedure);
        Forget();
        Say(each.Procedure, "");
        Await(each.Operation());
        EXPECT_EQ(PayloadOf(each.Procedure), each.Payload);
        EXPECT_EQ(Published, each.Needs);

        Server.Answer(std::string("/call/") + each.Procedure, ScriptedServer::Fault());
        EXPECT_THROW(Await(each.Operation()), ResponseException);
    }
}

// The server may have applied a call whose answer was lost, and knows the repeat by its id alone. The player is asked
// only where the game cannot go on.
TEST_F(OnlineBuildTests, AChangeIsShownAtOnceAndRepeatedUnderItsOwnIdUntilItIsAnswered)
{
    LoadAndSettle();
    int questions = 0;
    Get<Connection>().Insist = [&](auto call) {
        ++questions;
        Say("generic_sink", "");
        Say("records_add", "");
        return call();
    };
    Break("generic_sink");
    Break("records_add");
    const Task<Response> payment = Bank().Sink(BankItem{"Coin", 100});
    Step(5 * Second);
    EXPECT_EQ(Owned("Coin"), 400);
    EXPECT_TRUE(payment.IsPending());
    EXPECT_EQ(questions, 0);
    EXPECT_TRUE(Await(Get<IRecordApi>().AddRecord(BankItem{"Level", 1})).IsSuccessful());
    EXPECT_TRUE(Await(payment).IsSuccessful());
    EXPECT_EQ(questions, 1);

    std::map<std::string, std::set<std::string>> ids;
    for (const WebRequest& request : Server.Requests)
        if (const std::string id = request.HeaderOf(Protocol::RequestIdHeader); !id.empty())
            ids[request.Address].insert(id);
    ASSERT_EQ(ids.size(), 2u);
    for (const auto& [address, used] : ids) EXPECT_EQ(used.size(), 1u) << address;

    Server.Answer("/call/generic_sink", WebAnswer::Of(409, R"({"IsFault": true, "Error": "not enough coins"})"));
    EXPECT_FALSE(Await(Caught(Bank().Sink(BankItem{"Coin", 900}))).IsSuccessful());
    Step(Second);
    EXPECT_EQ(Owned("Coin"), 500) << "as the server has it";
    EXPECT_EQ(questions, 1);
}

// The server may have taken the price all the same, so it is taken for certain and given back: in this run or the next.
TEST_F(OnlineBuildTests, APurchaseThatIsGivenUpCostsNothing)
{
    const CallRepeater givesUp = [](auto call) { return call(); };
    for (const BankItemsDTO& goods : {BankItemsDTO(), BankItemsDTO(BankItem{"Rocket", 3})})
        for (const bool isKilled : {false, true})
        {
            LoadAndSettle();
            Get<Connection>().Insist = givesUp;
            Break("generic_sink");
            EXPECT_FALSE(Await(Bank().Exchange(BankItem{"Coin", 450}, goods, givesUp)).IsSuccessful());
            EXPECT_EQ(Owned("Coin"), 500);
            Step(5);
            if (isKilled) KillAndStart();
            Forget();
            Say("generic_sink", "");
            if (isKilled) ASSERT_TRUE(Load());
            Step(5 * Second);
            EXPECT_EQ(CallsOf("generic_sink"), 1);
            EXPECT_EQ(CallsOf("generic_source"), 1);
            EXPECT_EQ(PayloadOf("generic_source"), PayloadOf("generic_sink"));
            SetUp();
        }
}

// Whoever shows the goods finds them in the wallet, and not long before: a counter would run ahead.
TEST_F(OnlineBuildTests, AnExchangeEndsInTheFrameInWhichTheWalletShowsTheGoods)
{
    LoadAndSettle();
    Break("generic_source");
    const Task<Response> exchange = Bank().Exchange(BankItem{"Coin", 100}, BankItem{"Rocket", 3});
    while (Owned("Rocket") == 0)
    {
        ASSERT_TRUE(exchange.IsPending());
        Step(1);
    }
    EXPECT_FALSE(exchange.IsPending());
    EXPECT_EQ(Owned("Coin"), 400);
}

static Task<Response> NeverPressRetry(Connection& connection)
{
    co_await WaitUntil([] { return false; }, connection.Life());
    co_return Response::OfflineError();
}

TEST_F(OnlineBuildTests, AChangeThatWasUnderWayAtAKillIsMadeBeforeAnythingIsRead)
{
    LoadAndSettle();
    Get<Connection>().Insist = [&](auto) { return NeverPressRetry(Get<Connection>()); };
    Break("records_add");
    Get<IRecordApi>().AddRecord(BankItem{"Level", 1}).Forget();
    Step(Second);
    const std::string id = Server.Requests.back().HeaderOf(Protocol::RequestIdHeader);
    KillAndStart();
    EXPECT_FALSE(Load());

    Say("records_add", "");
    Forget();
    for (int starts = 0; starts < 2; ++starts, Start()) ASSERT_TRUE(Load());
    EXPECT_EQ(Called().at(0), "records_add");
    EXPECT_EQ(CallsOf("records_add"), 1);
    EXPECT_EQ(Server.Requests.at(0).HeaderOf(Protocol::RequestIdHeader), id);
}

TEST_F(OnlineBuildTests, AfterAFullDiskSettingsAreSavedAgain)
{
    LoadAndSettle();
    Get<Connection>().Insist = [](auto call) { return call(); };
    {
        FullDisk full;
        EXPECT_TRUE(Await(Bank().Sink(BankItem{"Coin", 100})).IsSuccessful());
        Step(Second);
    }
    Step(3 * Second);
    Get<PlayerPrefsPro>().SetInt("Music", 0);
    EXPECT_TRUE(Get<PlayerPrefsPro>().Save());
    KillAndStart();
    EXPECT_EQ(Get<PlayerPrefsPro>().GetInt("Music", 1), 0);
}

// The game is killed in each frame of a purchase, from the one in which it is asked for to long after its last answer.
TEST_F(OnlineBuildTests, APurchaseThatAKillInterruptsIsFinishedByTheNextStart)
{
    struct Case
    {
        std::string Refused;
        Texts Made;
    };
    const Case cases[] = {{"", {"generic_sink Coin", "generic_source Rocket"}}, {"Coin", {"generic_sink Coin"}},
        {"Rocket", {"generic_sink Coin", "generic_source Rocket", "generic_source Coin"}}};
    auto itemOf = [](const WebRequest& request) {
        return request.Body.find("Coin") != std::string::npos ? "Coin" : "Rocket";
    };
    auto callsMade = [&] {
        std::set<std::string> ids{""};
        Texts made;
        for (const WebRequest& request : Server.Requests)
            if (ids.insert(request.HeaderOf(Protocol::RequestIdHeader)).second)
                made.push_back(request.Address.substr(request.Address.rfind('/') + 1) + " " + itemOf(request));
        return made;
    };
    for (const Case& each : cases)
        for (int frames = 0; frames < 12; ++frames)
        {
            SCOPED_TRACE(each.Refused + " " + std::to_string(frames));
            for (const char* procedure : {"/call/generic_sink", "/call/generic_source"})
                Server.Scripts[procedure] = [&](const WebRequest& request) {
                    return itemOf(request) == each.Refused ? ScriptedServer::Fault() : ScriptedServer::Payload("");
                };
            LoadAndSettle();
            Get<Connection>().Insist = [](auto call) { return call(); };
            Caught(Bank().Exchange(BankItem{"Coin", 450}, BankItem{"Rocket", 3})).Forget();
            Step(frames);
            KillAndStart();
            ASSERT_TRUE(Load());
            EXPECT_EQ(callsMade(), frames > 0 ? each.Made : Texts());
        }
}

// Also when more changes of the same document wait behind the refused one: those are lost with their prizes.
TEST_F(OnlineBuildTests, WhatIsChangedOnTheServersCopyIsKept)
{
    for (const bool isOfflineFirst : {false, true})
    {
        SCOPED_TRACE(isOfflineFirst);
        IsOfflineFirst = isOfflineFirst;
        Say("get_tutorial_data", "");
        SetUp();
        LoadAndSettle();
        Get<Connection>().Insist = [](auto call) { return call(); };
        auto& tutorials = Get<TutorialData>();
        auto pass = [&](const char* tutorial, const char* prize) {
            tutorials.AddPassedTutorial(tutorial);
            Get<IStorageApi>().Set(tutorials, true).Forget();
            Bank().Source(BankItemsDTO(BankItem{prize, 5}).RecordedIn(tutorials)).Forget();
        };
        bool hasPassed = false;
        Get<Topic<DoneWalletUpdate>>().Subscribe({}, [&](auto&) {
            if (hasPassed || !tutorials.IsTutorialPassed("tablet")) return;
            hasPassed = true;  // whoever shows the new copy, or a tap in this frame
            pass("new", "Gem");
        });
        Server.Answer("/call/set_tutorial_data", std::nullopt);
        pass("old", "Egg");
        Step(5);
        pass("older", "Egg");
        Step(5);
        Say("get_tutorial_data", R"({"Version": 9, "Value": {"VersionNo": 9, "PassedTutorials": ["tablet"]}})");
        Say("set_tutorial_data", R"({"Version": 10, "Value": {"VersionNo": 10}})");
        Server.Unanswered->Set(WebAnswer::Of(409, R"({"IsFault": true, "Error": "another device"})"));
        Step(5 * Second);
        EXPECT_EQ(PayloadOf("set_tutorial_data"),
            R"({"Value":{"VersionNo":10,"PassedTutorials":["tablet","new"]},"Version":"9","Auth":null})");
        EXPECT_TRUE(tutorials.IsTutorialPassed("new"));
        EXPECT_EQ(PayloadOf("generic_source"), R"({"Items":[{"Id":"Gem","Value":5}],"Meta":null})");
        EXPECT_EQ(CallsOf("generic_source"), 1);
    }
}

static Task<Response> WriteTwice(Scope& project)
{
    auto& tutorials = project.Get<TutorialData>();
    co_await Caught(project.Get<IStorageApi>().Set(tutorials, true));
    co_return co_await Caught(project.Get<IStorageApi>().Set(tutorials, true));
}

// Also when it was changed again before the refusal or right after it, and when the server's old copy is read first.
TEST_F(OnlineBuildTests, AfterARefusedWriteAReadTakesWhatAnotherDeviceWrites)
{
    const WebAnswer refusal = WebAnswer::Of(400, R"({"IsFault": true, "Error": "too long"})");
    auto& tutorials = Get<TutorialData>();
    const auto read = [&](const std::string& number) {
        Say("get_tutorial_data", R"({"Version": )" + number + R"(, "Value": {"VersionNo": )" + number +
                                     R"(, "PassedTutorials": ["by )" + number + R"("]}})");
        EXPECT_TRUE(Await(Get<IStorageSync>().Get(tutorials)).IsSuccessful());
    };
    LoadAndSettle();
    read("5");
    for (const bool isChangedBefore : {false, true})
    {
        SCOPED_TRACE(isChangedBefore);
        Server.Answer("/call/set_tutorial_data", std::nullopt);
        const Task<Response> second = WriteTwice(*Project);
        Step(5);
        if (isChangedBefore) Caught(Get<IStorageApi>().Set(tutorials, true)).Forget();
        Server.Answer("/call/set_tutorial_data", refusal);
        Server.Unanswered->Set(refusal);
        EXPECT_TRUE(Await(second).IsFault());
        const std::string old = tutorials.Version, next = std::to_string(std::stoi(old) + 1);
        read(old);
        read(next);
        EXPECT_TRUE(tutorials.IsTutorialPassed("by " + next));
    }
}

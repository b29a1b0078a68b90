#include "Engine/Data/TemporaryFolder.h"
#include "Framework/Users/UserRequests.h"
#include "Framework/Utility/GZip.h"
#include "Server/DamagedWorld.h"

using Requests = ServerWorld;

TEST_F(Requests, OnlyAnUnchangedAndUnexpiredTokenIsASession)
{
    Player anna = NewPlayer(), ben = NewPlayer();
    std::string signature = anna.Token.substr(anna.Token.find('.'));
    std::string bensClaims = ben.Token.substr(0, ben.Token.find('.'));
    Start();  // another server, with another secret
    Player elsewhere = NewPlayer();
    for (const std::string& token : {std::string(), std::string("."), anna.Token, bensClaims, bensClaims + signature,
             SessionClaims{elsewhere.Id, "", Now + Week}.Encode() + elsewhere.Token.substr(elsewhere.Token.find('.'))})
    {
        WebAnswer answer = Send(CallOf({.Token = token}, "wallet_get"));
        EXPECT_EQ(answer.Status, 401) << token;
        EXPECT_EQ(answer.Text->find("IsFault"), std::string::npos);  // or the queue would drop the request
        EXPECT_EQ(Connect({.Token = token})->Id, 0);
    }

    EXPECT_EQ(StatusOfCall(elsewhere, "wallet_get"), 200);
    const auto socket = Connect(elsewhere);
    Now += Settings.SessionSeconds;
    EXPECT_EQ(StatusOfCall(elsewhere, "wallet_get"), 401);
    EXPECT_TRUE(socket->IsClosed);

    WebRequest signIn = RequestOf({}, "POST", "/session/device", R"({"Id": "some-device-id", "Create": true})");
    signIn.SetHeader("X-Server-Key", "guessed");
    EXPECT_EQ(Send(signIn).Status, 401);
    EXPECT_EQ(SignIn("/session/device", "").Id, "") << "all games without an id would share one account";
}

TEST_F(Requests, ALinkedAccountIsReachedByItsCustomIdAndByNoGuess)
{
    EXPECT_EQ(Get<LinkResponseDTO>(NewPlayer(), "google_link", "anna").Status, LinkStatus::NotLinked);
    Settings.AcceptsStandInTokens = true;
    Start();
    Player anna = NewPlayer(), ben = NewPlayer();
    auto linked = Get<LinkResponseDTO>(anna, "google_link", "anna");
    auto found = Get<LinkResponseDTO>(ben, "google_link", "anna");
    EXPECT_EQ(linked.Status, LinkStatus::Linked);
    EXPECT_EQ(found.Status, LinkStatus::SwitchAccount);
    EXPECT_EQ(Get<LinkResponseDTO>(ben, "google_link", "ben").Status, LinkStatus::Linked);
    EXPECT_EQ(Get<LinkResponseDTO>(ben, "google_link", "anna").Status, LinkStatus::SwitchAccount);
    EXPECT_EQ(SignIn("/session/custom", found.CustomId).Id, anna.Id);

    std::string signature = linked.CustomId.substr(linked.CustomId.find('.'));
    for (const std::string& guess : {anna.Id, ben.Id + signature, std::string()})
        EXPECT_EQ(SignIn("/session/custom", guess).Id, "");
    EXPECT_NE(Call(anna, "users_get_profile").find(linked.CustomId), std::string::npos);
    EXPECT_EQ(Call(ben, "users_get_profile", anna.Id).find("custom_id"), std::string::npos);
}

TEST_F(Requests, ARepeatGetsTheFirstAnswerAndChangesNothingEvenAfterARestart)
{
    TemporaryFolder folder;
    Settings.File = folder.Path() / "server.db";
    Start();
    Player anna = NewPlayer(), ben = NewPlayer();
    auto send = [&](const Player& player, const char* name, int coins, const char* id) {
        WebRequest request = CallOf(player, name, Items({{"Coin", coins}}));
        request.SetHeader("X-Request-Id", id);
        return Send(request).Status;
    };
    EXPECT_EQ(send(anna, "generic_sink", 1200, "a"), 409);
    EXPECT_EQ(send(anna, "generic_source", 500, "b"), 200);
    Start();
    for (int other = 0; other < 300; ++other) send(anna, "generic_source", 1, std::to_string(other).c_str());
    EXPECT_EQ(send(anna, "generic_source", 500, "b"), 200);
    EXPECT_EQ(send(anna, "generic_sink", 1200, "a"), 409);
    EXPECT_EQ(send(ben, "generic_source", 7, "b"), 200);
    EXPECT_EQ(Owned(anna, "Coin"), 1800);
    EXPECT_EQ(Owned(ben, "Coin"), 1007);
    Game.reset();
}

TEST_F(Requests, ARepeatedWriteAnswersTheDocumentThatStaysHoweverLongItIs)
{
    Player anna = NewPlayer();
    auto set = [&](const char* id, int number) {
        const std::string text(number * 1000, 'a');
        WebRequest request =
            CallOf(anna, "set_merge_data", Format(R"({{"Value": {{"VersionNo": {0}, "Text": "{1}"}}}})", number, text));
        request.SetHeader("X-Request-Id", id);
        return Json::Parse(Json::Parse(*Send(request).Text)["payload"].AsText())["Value"];
    };
    for (const char* id : {"a", "a"}) EXPECT_EQ(set(id, 9).Text(), R"({"VersionNo":9})");
    for (const char* id : {"b", "b"}) EXPECT_EQ(set(id, 1)["Text"].AsText().size(), 9000u);
    set("c", 10);
    EXPECT_EQ(set("b", 1)["VersionNo"].AsWhole(), 10);
    EXPECT_EQ(set("a", 9).Text(), R"({"VersionNo":9})");
}

TEST_F(Requests, NobodyFillsTheDisk)
{
    Settings.NewAccountsPerHour = 2;
    Start();
    const Player anna = NewPlayer();
    Now += Hour / 2;
    EXPECT_NE(NewPlayer().Id, "");
    EXPECT_EQ(NewPlayer().Id, "");
    EXPECT_EQ(SignIn("/session/device", "test-device-1").Id, anna.Id) << "whoever has an account still comes in";
    Now += Hour / 2;
    EXPECT_NE(NewPlayer().Id, "");
    EXPECT_EQ(NewPlayer().Id, "");

    auto write = [&](size_t size) {
        const std::string document = R"({"Value": {"VersionNo": 1, "A": ")" + std::string(size, 'a') + "\"}}";
        return StatusOfCall(anna, "set_merge_data", document);
    };
    EXPECT_EQ(write(60'000), 200);
    EXPECT_EQ(write(70'000), 413);
}

TEST_F(Requests, AFloodFromOneNetworkCostsOthersNothing)
{
    Settings.NewAccountsPerNetwork = 2;
    Start();
    const auto send = [&](const std::string& network, const std::string& address, const std::string& body) {
        return Game->Handle(RequestOf({}, "POST", address, body), Now, network).Status;
    };
    const auto join = [&](const std::string& network) {
        return send(network, "/session/device", Format(R"({{"Id": "device-{0}", "Create": true}})", ++Devices + 100));
    };
    EXPECT_EQ(send("friend", "/sendContactUs", R"({"Subject": "Delete my account"})"), 200);
    for (int i = 0; i < 2100; ++i)
    {
        send("flood", "/AddReport", "{}");
        send("flood", "/sendContactUs", "{}");
    }
    Game->Act(0, Now, [](Server::Call& call) {
        EXPECT_EQ(call.Db.Number("SELECT count(*) FROM reports WHERE body LIKE '%Delete%'"), 1);
        EXPECT_EQ(call.Db.Number("SELECT count(*) FROM reports WHERE kind = 'AddReport'"), 2000);
    });
    for (const int status : {200, 200, 429}) EXPECT_EQ(join("flood"), status);
    EXPECT_EQ(join("friend"), 200);
    Now += Hour;
    EXPECT_EQ(join("flood"), 200);
}

TEST_F(Requests, AnotherServerKeyEndsAllSessions)
{
    TemporaryFolder folder;
    Settings.File = folder.Path() / "server.db";
    Start();
    const Player anna = NewPlayer();
    Start();
    EXPECT_EQ(StatusOfCall(anna, "wallet_get"), 200);
    Settings.Key = "told to friends only";
    Start();
    EXPECT_EQ(StatusOfCall(anna, "wallet_get"), 401);
    Game.reset();
}

TEST_F(Requests, OnlyTheServersOwnUserReadsItsFiles)
{
    TemporaryFolder folder;
    Settings.File = folder.Path() / "server.db";
    Folders.Write(Settings.File, "");
    std::filesystem::permissions(Settings.File, std::filesystem::perms(0644));  // as an earlier version has left it
    for (int start = 0; start < 2; ++start)
    {
        Start();
        NewPlayer();
        const auto files = Folders.List(folder.Path());
        EXPECT_GE(files.size(), 2u);
        for (const FileInfo& file : files)
            EXPECT_EQ(std::filesystem::status(file.Place).permissions(), std::filesystem::perms(0600)) << file.Place;
        Game.reset();
        std::filesystem::remove(Settings.File);
    }
}

TEST_F(Requests, ADatabaseThatCannotBeOpenedIsNamedAndLeftAsItIs)
{
    TemporaryFolder folder;
    Settings.File = folder.Path() / "server.db";
    Start();
    EXPECT_THROW(Server::GameServer(Authored, Settings), Server::DatabaseError);  // one server has it
    Game.reset();

    const Bytes whole = *Folders.Read(Settings.File);
    for (size_t lost : {size_t(0), whole.size() / 3})
    {
        const Bytes damaged = Bytes(whole).erase(lost, 1);
        Folders.Write(Settings.File, damaged);
        try
        {
            Start();
            ADD_FAILURE() << lost;
        }
        catch (const Server::DatabaseError& error)
        {
            EXPECT_NE(std::string(error.what()).find(Settings.File.string()), std::string::npos);
        }
        EXPECT_TRUE(Folders.Read(Settings.File) == damaged);
    }
}

TEST_F(Requests, AFullDiskIsNoFaultAndTheRequestSucceedsLater)
{
    Player anna = NewPlayer();
    WebRequest write =
        CallOf(anna, "set_merge_data", R"({"Value":{"VersionNo":1,"A":")" + std::string(60'000, 'a') + "\"}}");
    write.SetHeader("X-Request-Id", "a");
    Game->Act(0, Now, [](Server::Call& call) { call.Db.Run("PRAGMA max_page_count = 1"); });
    WebAnswer answer = Send(write);
    EXPECT_EQ(answer.Status, 500);
    EXPECT_EQ(answer.Text->find("IsFault"), std::string::npos);

    Game->Act(0, Now, [](Server::Call& call) { call.Db.Run("PRAGMA max_page_count = 100000"); });
    EXPECT_EQ(Send(write).Status, 200);
    Lines.Lines.clear();
}

TEST_F(Requests, TheDocumentWithMoreChangesStaysAndAResetOutranksIt)
{
    Player anna = NewPlayer(12);
    auto set = [&](int number) {
        return Get<Json>(anna, "set_merge_data", Format(R"({{"Value": {{"VersionNo": {0}}}}})", number))["Value"]
            .Text();
    };
    EXPECT_TRUE(Get<Json>(anna, "get_merge_data")["Value"].IsNull());
    EXPECT_EQ(set(5), R"({"VersionNo":5})");
    EXPECT_EQ(set(4), R"({"VersionNo":5})");
    Player ben = NewPlayer();
    EXPECT_TRUE(Get<Json>(ben, "get_merge_data")["Value"].IsNull());
    const std::string bens = Call(ben, "set_merge_data", R"({"Value": {"VersionNo": 7}})");
    const std::string streak = Call(anna, "set_win_streak_data", R"({"Value": {"VersionNo": 3}})");
    Call(anna, "reset_progress");
    EXPECT_EQ(Call(ben, "get_merge_data"), bens);
    EXPECT_EQ(Call(anna, "get_win_streak_data"), streak);
    EXPECT_EQ(set(500), R"({"VersionNo":10005})") << "another device of hers may still go on with the old one";
    EXPECT_EQ(set(10006), R"({"VersionNo":10006})");
    EXPECT_EQ(Owned(anna, "Level"), 0);
}

TEST_F(Requests, AChangeBasedOnWhatAnotherDeviceHasChangedIsRefused)
{
    Player anna = NewPlayer();
    auto write = [&](int number, const char* basis) {
        return StatusOfCall(
            anna, "set_merge_data", Format(R"({{"Value": {{"VersionNo": {0}}}, "Version": {1}}})", number, basis));
    };
    EXPECT_EQ(write(2, "\"0\""), 200);
    EXPECT_EQ(write(2, "\"0\""), 409);
    EXPECT_EQ(write(9, "\"1\""), 409);
    EXPECT_EQ(write(3, "\"2\""), 200);
    EXPECT_EQ(write(9, "\"8\""), 200) << "the server has lost changes";

    const std::string gift =
        R"({"Items": [{"Id": "Gem", "Value": 1}, {"Id": "Followed", "Value": 1}], "OnlyWhile": {"Id": "Followed", "Value": 0}})";
    EXPECT_EQ(StatusOfCall(anna, "generic_source", gift), 200);
    EXPECT_EQ(StatusOfCall(anna, "generic_source", gift), 409);
    EXPECT_EQ(StatusOfCall(anna, "generic_sink", gift), 409);
    EXPECT_EQ(Owned(anna, "Gem"), 1);
}

TEST_F(Requests, HeartsAndWeeklyEventsFollowTheClock)
{
    Player anna = NewPlayer();
    Call(anna, "generic_sink", Items({{"Heart", 5}}));
    Call(anna, "events_join", R"({"Id": "PropellerMadness"})");
    Call(anna, "records_add", Items({{"PropellerCol", 6}}));
    Call(anna, "events_claim", R"({"EventId": "PropellerMadness", "MissionId": ""})");
    EXPECT_EQ(Owned(anna, "Coin"), 1050);
    Now += Hour + 1;
    EXPECT_EQ(Owned(anna, "Heart"), 2);

    Now += Week;
    EXPECT_EQ(Owned(anna, "Heart"), 5);
    EXPECT_EQ(Get<Json>(anna, "events_get_all")["ActiveEvents"].Text(), "{}");
    Call(anna, "events_join", R"({"Id": "PropellerMadness"})");
    Json events = Json::Parse(GZip::Unzip(Call(anna, "get_event_defs")))["Value"]["Events"];
    EXPECT_EQ(events["PropellerMadness"]["StartTs"].AsWhole(), Monday + Week);
}

// The one device spends its hearts while the other waits for the network.
TEST_F(Requests, ALateRequestOfAnotherDeviceBringsNoHearts)
{
    Player anna = NewPlayer();
    WebRequest late = CallOf(anna, "generic_source", Items({{"Coin", 1}}));
    late.SetHeader("X-Request-Id", "late");
    late.SetHeader("X-Request-Time", std::to_string(Now));
    Now += 2 * Hour;
    Call(anna, "generic_sink", Items({{"Heart", 5}}));
    EXPECT_EQ(Send(late).Status, 200);
    EXPECT_EQ(Owned(anna, "Heart"), 0);
}

TEST_F(Requests, HeartsComeBackAsToldAfterTheClockWasSetBack)
{
    Player anna = NewPlayer();
    Call(anna, "generic_sink", Items({{"Heart", 2}}));
    Now -= Week;
    EXPECT_EQ(Owned(anna, "Heart"), 3);  // her game counts the half hour from this answer on
    Now += Hour / 2;
    EXPECT_EQ(Owned(anna, "Heart"), 4);
}

TEST_F(Requests, TheTimeOfARequestThatHasWaitedCountsForItsSenderAlone)
{
    Player anna = NewPlayer(), ben = NewPlayer();
    for (const Player& player : {anna, ben}) Call(player, "generic_sink", Items({{"Heart", 5}}));
    for (int64_t waited : {-Week, Week})
    {
        WebRequest visit = CallOf(ben, "users_get_profile", anna.Id);
        visit.SetHeader("X-Request-Id", std::to_string(waited));
        visit.SetHeader("X-Request-Time", std::to_string(Now - waited));
        EXPECT_EQ(Send(visit).Status, 200);
        EXPECT_EQ(Owned(anna, "Heart"), 0);
    }
}

TEST_F(Requests, ABundleOpensOnceAndForItsOwnerOnly)
{
    Game->Act(0, Now, [](Server::Call& call) {
        call.Defs.Bank.Bundles.Add("Box", {"Box", "", Hour, {{BundleContentType::Currency, "Gem", 3, 3, 1}}});
    });
    Player anna = NewPlayer();
    auto box = Get<std::string>(anna, "bundles_source", R"({"BundleId": "Box"})");
    Call(anna, "bundles_activate", box);
    EXPECT_EQ(StatusOfCall(anna, "bundles_open", box), 409);
    EXPECT_EQ(StatusOfCall(NewPlayer(), "bundles_force_open", box), 404);
    Call(anna, "bundles_reduce_time", Format(R"({{"BundleId": "{0}", "ReduceTime": 3600}})", box));
    Call(anna, "bundles_open", box);
    EXPECT_EQ(StatusOfCall(anna, "bundles_open", box), 404);
    EXPECT_EQ(Owned(anna, "Gem"), 3);
}

TEST_F(Requests, APlayerStaysInTheTestGroupThatWasDrawnFirst)
{
    Player early = NewPlayer();
    Now += Hour;
    const int64_t begun = Now;
    auto set = [&](int percentOfA) {
        Game->Act(0, Now, [&](Server::Call& call) {
            const std::vector<ABTestGroupDef> groups = {
                {"a", percentOfA}, {"b", 80 - percentOfA}};  // a fifth is in none
            call.Defs.Tests.Tests.clear();
            for (auto [name, users] : {std::pair("All", TestUserType::AllUsers), {"New", TestUserType::NewUsers}})
            {
                ABTestDef& test = call.Defs.Tests.Tests[name];
                test.UserType = users;
                test.Groups = groups;
                test.StartTs = begun;
                test.EndTs = begun + Day;
            }
        });
    };
    auto groupsOf = [&](const Player& player) { return Call(player, "ab_tests_get_all"); };

    set(40);
    std::vector<std::pair<Player, std::string>> drawn;
    std::map<std::string, int> shares;
    for (int i = 0; i < 100; ++i)
    {
        const Player player = NewPlayer();
        UserABTestList list;
        FromJson(list, drawn.emplace_back(player, groupsOf(player)).second);
        const std::string* group = list.GroupOf("New");
        ++shares[group ? *group : ""];
    }
    EXPECT_NEAR(shares["a"], 40, 15);
    EXPECT_NEAR(shares["b"], 40, 15);
    EXPECT_NEAR(shares[""], 20, 12);
    EXPECT_EQ(groupsOf(early).find("New"), std::string::npos) << "she was here before the test";

    set(0);
    for (const auto& [player, groups] : drawn) EXPECT_EQ(groupsOf(player), groups);
    const auto& [leaver, groups] = drawn.front();
    Call(leaver, "ab_test_delete_all");
    EXPECT_EQ(Get<Json>(leaver, "ab_tests_get_all")["Active"].Text(), "{}");
    EXPECT_EQ(groupsOf(drawn[1].first), drawn[1].second);
    Now += Day;
    for (const auto& [player, former] : drawn)
        EXPECT_EQ(Get<Json>(player, "ab_tests_get_all")["Active"].Text(), "{}") << "the tests have ended";
}

TEST_F(Requests, NoPlayerFillsTheDatabaseAndWhatWasTakenStays)
{
    Game->Act(0, Now, [](Server::Call& call) { call.Defs.Bank.Bundles.Add("Box", {"Box", "", Hour, {}}); });
    Player anna = NewPlayer();
    auto hundredKindsOfThings = [](int number) {
        std::vector<BankItem> things;
        for (int kind = 0; kind < 100; ++kind) things.push_back({Format("Thing{0}-{1}", number, kind), 1});
        return Items(things);
    };
    struct
    {
        const char* Procedure;
        std::function<std::string(int)> Payload;
        int Least;
    } cases[] = {{"bundles_source", [](int) { return std::string(R"({"BundleId": "Box"})"); }, 50},
        {"leaderboard_create", [](int number) { return Format(R"({{"Id": "Board{0}"}})", number); }, 5},
        {"generic_source", hundredKindsOfThings, 3}};
    for (const auto& [procedure, payload, least] : cases)
    {
        int taken = 0;
        while (taken < 200 && StatusOfCall(anna, procedure, payload(taken)) == 200) ++taken;
        EXPECT_GE(taken, least) << procedure;
        EXPECT_LT(taken, 200) << procedure;
    }
    EXPECT_EQ(Owned(anna, "Thing0-0"), 1);
}

TEST_F(Requests, TheOperatorsAddressesAnswer)
{
    Settings.Version = 120;
    Settings.TableToken = "secret";
    Settings.Table = Json::Parse(R"({"Vibration": {"a": 1}, "Other": null})");
    Start();
    EXPECT_EQ(Send(RequestOf({}, "GET", "/getVersion")).Text, R"({"version":120,"mandatory":false})");
    EXPECT_EQ(Send(RequestOf({}, "POST", "/sendContactUs", R"({"Subject": "Hello"})")).Status, 200);
    Game->Act(0, Now, [](Server::Call& call) { EXPECT_EQ(call.Db.Text("SELECT kind FROM reports"), "sendContactUs"); });

    WebRequest table =
        RequestOf({}, "GET", "/api/v2/tables/" + Settings.TableId + "/records?where=(Class,eq,Vibration)");
    EXPECT_EQ(Send(table).Status, 401);
    table.SetHeader("xc-token", "secret");
    EXPECT_EQ(Send(table).Text, R"({"list":[{"Id":1,"Class":"Vibration","Config":"{\"a\":1}"}]})");
}

TEST_F(Requests, AnInviteLinkShowsAPageThatNamesOnlyARealPlayer)
{
    const Player inviter = NewPlayer();
    const WebAnswer page = Send(RequestOf({}, "GET", "/play?addfriend=" + inviter.Username));
    EXPECT_TRUE(page.HeaderOf("Content-Type").starts_with("text/html"));
    EXPECT_NE(page.Text->find(">" + inviter.Username + "<"), std::string::npos);
    EXPECT_EQ(page.Text->find("{inviter}"), std::string::npos);
    EXPECT_EQ(Status({}, "GET", "/play?addfriend=%3Cscript%3E"), 404);
}

// For a long run: Server.Tests --gtest_filter=DamagedRequests.* --gtest_shuffle --gtest_repeat=100
struct DamagedRequests : DamagedWorld
{
    std::string Everybody()  // what a refusal must leave as it is
    {
        std::string state;
        Game->Act(0, Now, [&](Server::Call& call) {
            state = call.Db.Text("SELECT json_array((SELECT group_concat(record) FROM wallets),"
                                 " (SELECT group_concat(record) FROM events), (SELECT group_concat(name) FROM teams),"
                                 " (SELECT group_concat(player || team || role) FROM members),"
                                 " (SELECT group_concat(display_name || avatar) FROM players),"
                                 " (SELECT group_concat(score || chests || claimed) FROM scores),"
                                 " (SELECT count(*) FROM messages), (SELECT count(*) FROM friends),"
                                 " (SELECT count(*) FROM inventory), (SELECT count(*) FROM exchanges))");
        });
        return state;
    }
};

TEST_F(DamagedRequests, AreAnsweredWithWhatIsWrongAndChangeNothing)
{
    Settings.AcceptsStandInTokens = true;
    Settings.SessionSeconds = 1000 * Week;
    Start();
    std::vector<Player> players = {NewPlayer(60), NewPlayer(60), NewPlayer()};
    NewTeam(players[0], {players[1]});
    auto socket = Connect(players[1]);
    int done = 0;
    for (int i = 0; i < 4000; ++i)
    {
        Now += Dice.Next(0, 1200);
        if (Dice.Chance(0.1f)) Game->Receive(socket->Id, Payload(), Now);
        WebRequest request = NextRequest(Dice.Pick(players));
        std::string before = Everybody();
        WebAnswer answer = Send(request);
        SCOPED_TRACE(request.Address + " " + request.Body.substr(0, 2000));
        ASSERT_LT(answer.Status, 500) << Lines.Faults();
        const Json body = Json::Parse(*answer.Text);
        done += answer.Ok();
        if (answer.Ok()) continue;
        ASSERT_NE(body["message"].AsText(), "");
        ASSERT_EQ(body["IsFault"].AsBool(), answer.Status != 401);
        ASSERT_EQ(Everybody(), before);
    }
    EXPECT_GT(done, 1000);  // or the damage is too heavy to reach anything
}

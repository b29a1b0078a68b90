/*
 * Tests how the client deals with its server: signing in, keeping a session, encoding calls,
 * reading answers, opening the socket and taking over the server's time. The scripted server
 * answers by path, or by * as a general answer, and keeps records: Requests holds the requests
 * with their headers, Heard has a line for each call but not for sign-ins, and SignIns counts
 * those. A test starts calls on the link, drives them with Await or Step, and compares the outcome
 * with these records. Start opens a new world over the same stored data, which plays a restart.
 */
#include "Framework/Network/ScriptedServer.h"
#include "Framework/Teams/TeamRequests.h"
#include "Framework/Time/IOnlineTime.h"

namespace
{
struct ConnectionTests : ScriptedWorld
{
    Connection& Link() { return Get<Connection>(); }
    PlayerPrefsPro& Stored() { return Get<PlayerPrefsPro>(); }
    // Reads the very last request, so it must be used before anything else is sent after the
    // sign-in.
    SignInRequest LastSignIn() const { return FromJson<SignInRequest>(std::string_view(Server.Requests.back().Body)); }
};
}  // namespace

TEST_F(ConnectionTests, ManyCallersShareOneSignInByTheDevice)
{
    EXPECT_EQ(Link().GetUserId() + Link().GetUsername(), "localn/a");
    Stored().SetString("custom_id", "");
    // Both are started before either is awaited, so the second has to join the sign-in of the
    // first.
    Task<bool> first = Link().EnsureSession(), second = Link().EnsureSession();
    EXPECT_TRUE(Await(first) && Await(second));

    ASSERT_EQ(Server.SignIns, 1);
    EXPECT_EQ(Server.Requests[0].HeaderOf("X-Server-Key"), "key");
    EXPECT_TRUE(LastSignIn().Create);
    EXPECT_EQ(LastSignIn().Id, Get<Device>().Id());
    EXPECT_EQ(Stored().GetString("udid"), Get<Device>().Id());
    EXPECT_TRUE(Link().IsOnline());
    EXPECT_EQ(Link().GetUserId() + Link().GetUsername(), "meMe");
}

TEST_F(ConnectionTests, ASilentServerKeepsAllCallersWaitingOnlyOnce)
{
    Server.Answer("/session/device", std::nullopt);
    std::vector<Task<Response>> calls;
    for (int i = 0; i < 35; ++i) calls.push_back(Link().Rpc("read"));
    for (const Task<Response>& call : calls) EXPECT_EQ(Await(call).ErrorMessage(), "offline");
    // All 35 calls wait for the same attempt, which gives up after 5 seconds; one after another
    // they would need 35 times as long.
    EXPECT_NEAR(Loop.RealTime(), 5, 0.1);

    Server.Scripts.clear();
    // The failure is not remembered: the next call tries to sign in again.
    EXPECT_TRUE(Await(Link().Rpc("read")).IsSuccessful());
}

TEST_F(ConnectionTests, ASwitchOfAccountsOvertakesARunningSignIn)
{
    Task<bool> signIn = Link().EnsureSession();
    // Lets the sign-in by the device reach the server, so that the account changes while its
    // answer is still on the way.
    Step();
    ASSERT_EQ(Server.SignIns, 1);
    Stored().SetString("custom_id", "linked");
    Await(Link().Disconnect());

    EXPECT_TRUE(Await(signIn));
    EXPECT_TRUE(Server.Requests.back().Address.ends_with("/session/custom"));
    EXPECT_EQ(LastSignIn().Id, "linked");
    // Create is off for a linked id, unlike the sign-in by the device, so no new account is asked
    // for.
    EXPECT_FALSE(LastSignIn().Create);
}

TEST_F(ConnectionTests, TheStoredSessionIsEncryptedAndServesUntilAnOrderlyEnd)
{
    Await(Link().EnsureSession());
    const std::string token = Link().Session()->AuthToken, sealed = Stored().GetString("session");
    EXPECT_EQ(sealed.find(token.substr(0, 16)), sealed.npos);
    Stored().Save();
    Start();
    // The session was saved, yet the next world finds none, because an orderly end removes it.
    EXPECT_FALSE(Stored().HasKey("session"));

    std::string damaged = sealed;
    // Chooses a character other than the present one, so the text is changed in any case.
    damaged.back() = damaged.back() == '0' ? '1' : '0';
    const std::string expired = SessionClaims{"me", "Me", 1}.Encode() + ".x";
    // The number is the count of sign-ins expected. The sealed session and a plain token serve as
    // they are; the others cost one sign-in but still end in a session.
    for (auto [left, signIns] :
        {std::pair{sealed, 0}, {token, 0}, {damaged, 1}, {expired, 1}, {"sealed:", 1}, {"?", 1}})
    {
        Start();
        // Written after Start, since a restart leaves no stored session, and before EnsureSession,
        // which reads it.
        Stored().SetString("session", left);
        Server.SignIns = 0;
        EXPECT_TRUE(Await(Link().EnsureSession()));
        EXPECT_EQ(Server.SignIns, signIns) << left;
    }
}

TEST_F(ConnectionTests, ADamagedOrLostDeviceIdDoesNotCostTheAccount)
{
    Await(Link().EnsureSession());
    const std::string id = LastSignIn().Id;
    for (const bool isLost : {false, true})
    {
        if (isLost) std::filesystem::remove(Data / "device-id");
        else std::filesystem::resize_file(Data / "device-id", 7);
        Server.SignIns = 0;
        Start();
        Await(Link().EnsureSession());
        EXPECT_EQ(Server.SignIns, 1);
        // The id outlives its file, cut short or removed. The first test shows that the prefs hold
        // a copy under udid.
        EXPECT_EQ(LastSignIn().Id, id);
    }
}

TEST_F(ConnectionTests, PayloadsTravelAsTextJsonOrCompressed)
{
    Await(Link().Rpc("a"));
    Await(Link().Rpc("b", "abc", {.Stamp = {"7"}}));
    Await(Link().Rpc("c", 2));
    Await(Link().Rpc("d", CreateTeamDTO{}));
    Await(Link().SetTimezone());
    // Text travels as it is, other values as JSON inside a string, and a call without a payload
    // sends an empty object.
    EXPECT_EQ(Server.Heard,
        (std::vector<std::string>{"POST /call/a {}", R"(POST /call/b {"payload":"abc"})",
            R"(POST /call/c {"payload":"2"})",
            R"(POST /call/d {"payload":"{\"Logo\":null,\"Name\":null,\"Description\":null,\"TeamType\":0,\"RequiredLevel\":0}"})",
            R"(PUT /account {"Timezone":"12600"})"}));
    // Requests includes the sign-in: 0 is the sign-in, 1 is a and 2 is b.
    EXPECT_EQ(Server.Requests[2].HeaderOf("X-Request-Id"), "7");
    EXPECT_EQ(Server.Requests[2].HeaderOf("Authorization"), "Bearer " + Link().Session()->AuthToken);

    // Sends the body back unchanged, so the 12 comes out only if the client both packs and unpacks
    // it.
    Server.Scripts["/call/echo"] = [](const WebRequest& request) { return WebAnswer::Of(200, request.Body); };
    EXPECT_EQ(Await(Link().Rpc<int>("echo", 12, {.Compress = true})).Result, 12);
    EXPECT_EQ(Server.Requests.back().Body, ToJson(RpcBody{GZip::Zip("12")}));
    EXPECT_EQ(Await(Link().Rpc<int>("empty")).Result, 0);
}

TEST_F(ConnectionTests, EveryAnswerEndsAsItsKindOfResponse)
{
    struct Case
    {
        std::optional<WebAnswer> Answer;
        const char* Outcome;  // status, code, fault key, message
    };
    // The word IsFault as mere text, in a message or a name, makes no fault, while the 409 answer
    // is one although its field is false. A code may come as text: "7" is read as 7 and "x" as 0.
    // Short plain text such as Bad gateway becomes the message, but a page of HTML does not. Two
    // spaces in a row mean an empty fault key.
    const Case cases[] = {
        {Server.Fault(), "200 -1 fault TeamFull full"},
        {WebAnswer::Of(409, R"({"IsFault":false,"Error":"no","code":9})"), "409 9 fault  no"},
        {WebAnswer::Of(200, R"({"payload":{"IsFault":1,"FaultKey":5}})"), "200 -1 fault 5 "},
        {WebAnswer::Of(403, R"({"message":"IsFault","code":"7"})"), "403 7 failure  IsFault"},
        {WebAnswer::Of(500, R"({"code":"x"})"), "500 0 failure  "},
        {WebAnswer::Of(502, "Bad gateway"), "-1 -1 failure  Bad gateway"},
        {WebAnswer::Of(200, R"({"IsFault":tr)"), R"(-1 -1 failure  {"IsFault":tr)"},
        {WebAnswer::Of(200, "<html>Welcome to our hotel"), "-1 -1 failure  the answer cannot be read"},
        {WebAnswer::Of(200, ""), "-1 -1 failure  the answer cannot be read"},
        {std::nullopt, "-1 -1 failure  no answer in time"},
        {Server.Payload(R"({"Name":"IsFault"})"), "success"},
        {Server.Payload(R"([{"Name":"IsFault"}])"), "success"},
    };
    for (const Case& one : cases)
    {
        Server.Answer("*", one.Answer);
        std::string outcome = "success";
        try
        {
            Await(Link().Rpc("call")).ThrowIfFaulty();
        }
        catch (const ResponseException& e)
        {
            outcome = Format("{0} {1} {2} {3} {4}", e.StatusCode, e.GrpcStatusCode, e.IsFault() ? "fault" : "failure",
                e.FaultKey(), e.what());
        }
        // Only the beginning is compared, so a case can leave out the end of a message.
        EXPECT_TRUE(outcome.starts_with(one.Outcome)) << outcome << " instead of " << one.Outcome;
    }
    // None of the twelve answers costs the session, not even the 403.
    EXPECT_EQ(Server.SignIns, 1);
    EXPECT_NEAR(Loop.RealTime(), 5.5, 0.5);  // the silence
}

TEST_F(ConnectionTests, AnUnreadableResultIsLoggedAndThrown)
{
    Server.Answer("*", Server.Payload(R"({"MemberCount":"many"})"));
    EXPECT_THROW(Await(Link().Rpc<TeamData>("call")), BadData);
    EXPECT_TRUE(WasLogged("server.\nResponse: {\"MemberCount\":\"many\"}"));
    // The payload is plain JSON where packed text is expected, which must be an error and not pass
    // as data.
    EXPECT_THROW(Await(Link().Rpc("call", {.Compress = true})), CompressionException);

    // One character above the limit. Spaces pack into very little, so the excess shows only while
    // unpacking.
    Server.Answer("*", Server.Payload(GZip::Zip(std::string(GZip::MaxSize + 1, ' '))));
    EXPECT_THROW(Await(Link().Rpc("call", {.Compress = true})), CompressionException);
    // Even a huge answer must reach the log shortened.
    for (const LogLine& line : Lines.Lines) EXPECT_LT(line.Text.size(), 3000u);
}

TEST_F(ConnectionTests, ARejectedSessionIsReplacedOnceForAllItsCallsAndNotForEver)
{
    Server.Scripts["/call/read"] = [&](const WebRequest& request) {
        // The token of the first session ends in .1, so calls sent with it are rejected and those
        // with its replacement succeed.
        return request.HeaderOf("Authorization").ends_with(".1") ? Server.Rejection() : Server.Payload("");
    };
    std::vector<Task<Response>> calls;
    for (int i = 0; i < 10; ++i) calls.push_back(Link().Rpc("read"));
    for (const Task<Response>& call : calls) EXPECT_TRUE(Await(call).IsSuccessful());
    // One sign-in for the first session and one for its replacement, although ten calls were
    // waiting.
    EXPECT_EQ(Server.SignIns, 2);

    Server.Heard.clear();
    Server.Answer("*", Server.Rejection());
    EXPECT_THROW(Await(Link().Rpc("never")), ResponseException);
    // Heard leaves out sign-ins, so the call itself was sent three times before the client gave
    // up.
    EXPECT_EQ(Server.Heard.size(), 3u);
}

TEST_F(ConnectionTests, ARefusedSocketSignsInAgain)
{
    Server.SocketsToRefuse = 1;
    EXPECT_TRUE(Await(Link().EnsureSocket()));
    EXPECT_EQ(Server.SignIns, 2);
    const auto open = Server.Inbox;
    EXPECT_TRUE(Await(Link().EnsureSocket()));
    // An open socket is used again, so the server still has the same Inbox.
    EXPECT_EQ(Server.Inbox, open);

    Await(Link().Disconnect());
    EXPECT_FALSE(Link().Socket().IsConnected());
    std::string failure;
    Get<Connection>().SocketError.Subscribe({}, [&](const SocketFailure& error) { failure = error.what(); });
    Server.SocketsToRefuse = 100;
    EXPECT_FALSE(Await(Link().EnsureSocket()));
    // 100 less 3: after three refusals the client gives up and reports the last failure to
    // SocketError.
    EXPECT_EQ(Server.SocketsToRefuse, 97);
    EXPECT_EQ(failure, Protocol::UnauthorizedLine);
}

TEST_F(ConnectionTests, OnlyTroubleOnTheWayMayPassByItself)
{
    const auto mayPass = WebRequestAdapter::IsTransientException;
    EXPECT_TRUE(mayPass(SocketFailure("there is no network")));
    EXPECT_TRUE(mayPass(HandshakeRefused("503 Service Unavailable")));
    EXPECT_FALSE(mayPass(HandshakeRefused("404 Not Found")));
    // The status is 503 as above, but here the server answered the call itself, so this is not
    // trouble on the way.
    EXPECT_FALSE(mayPass(ResponseException(503, "", -1, nullptr)));
}

TEST_F(ConnectionTests, TheServersDateSetsTheClockAndEndsSessions)
{
    using namespace std::chrono_literals;
    auto& time = Get<IOnlineTime>();
    // The session ends after 60 seconds, well before the hour by which the server's date will move
    // the clock.
    Server.SessionsEnd = time.UtcNowOffset() + 60;
    WebAnswer error = WebAnswer::Of(500, "{}");
    error.SetHeader("date", Clock::ToHttp(Today + 1h));
    Server.Answer("/call/server_ping", error);
    // The call fails, yet the date in its header is taken over.
    EXPECT_FALSE(Await(time.SyncTime()).IsSuccessful());
    EXPECT_EQ(time.UtcNow(), Today + 1h);
    EXPECT_EQ(time.Now(), Get<Clock>().Local() + 1h);
    EXPECT_EQ(time.NowOffset(), Get<Clock>().ToIso(time.Now()));

    // The next session must outlast the new time: it ends 7260 seconds after the start, while the
    // clock stands at 3600.
    Server.SessionsEnd += 7200;
    error.SetHeader("date", "yesterday");
    Server.Answer("/call/server_ping", error);
    Await(time.SyncTime());
    EXPECT_EQ(time.UtcNow(), Today + 1h);
    // The jump of an hour ended the first session, so the second ping had to sign in again. Its
    // unreadable date left the clock alone.
    EXPECT_EQ(Server.SignIns, 2);

    // The device sleeps while the server answers.
    Server.Answer("/call/server_ping", std::nullopt);
    const Task<Response> asking = time.SyncTime();
    // The request must be out before the device's clock jumps, because the answer is given through
    // Unanswered.
    Step();
    Get<Clock>().Set(Today + 8h);
    error.SetHeader("date", Clock::ToHttp(Today + 1h));
    Server.Unanswered->Set(error);
    Await(asking);
    // The device reads 8 hours and keeps its correction of 1. The date in the late answer is not
    // used, or the time would be back at 1 hour.
    EXPECT_EQ(time.UtcNow(), Today + 9h);
}

TEST(ResponseTests, ACallbackThatThrowsIsReportedBeforeTheFailure)
{
    auto fail = [](const Response&) { throw std::logic_error("callback"); };
    // The callback is not called on success, or its exception would end the test here.
    Response::Success().ThrowIfFaulty(fail);
    EXPECT_THROW(Response::OfflineError().ThrowIfFaulty([](const Response&) {}), ResponseException);
    try
    {
        Response::OfflineError().ThrowIfFaulty(fail);
        ADD_FAILURE();
    }
    catch (const AggregateException& both)
    {
        // The callback's error comes first, and the failure it was told about is not lost behind
        // it.
        EXPECT_STREQ(both.what(), "std::logic_error: callback; ResponseException: offline");
    }
}

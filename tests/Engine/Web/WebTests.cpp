/*
 * Checks requests, sockets, addresses and the device's folder, the first two against two kinds of
 * server. RawServer is a real socket on the loopback interface with a thread of its own, for
 * answers that break off, stall or never end. HeldServer is routed inside the program and stores
 * the request, the answer and the inbox until a test uses them. WebTests steps one loop until a
 * task has ended, and AnswerOf and FailureOf turn the outcome into something to compare. Answers
 * and socket events arrive through steps of that loop, so a test has to step before it looks.
 */
#include "Engine/Data/FolderLock.h"
#include "Engine/Services/Scope.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/WebAddress.h"
#include "Engine/Web/WebSocket.h"
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

namespace
{
// Takes one connection on a free port, reads the request and says what it is told, whether or not that is HTTP.
class RawServer
{
public:
    // What follows the answer: the connection is closed at once, kept open without another byte,
    // or filled with x until the client goes.
    enum Then { HangsUp, StaysSilent, SendsForEver };

    // Port 0 lets the system choose a free one, which getsockname reads back for Authority.
    // Listening begins before the thread, so a client that connects before accept is called waits
    // in the queue. The thread copies the answer, as the parameter may be gone once the
    // constructor returns.
    RawServer(std::string answer, Then then) : _listener(socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof place;
        EXPECT_EQ(bind(_listener, reinterpret_cast<sockaddr*>(&place), size), 0);
        listen(_listener, 1);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&place), &size);
        Authority = "127.0.0.1:" + std::to_string(ntohs(place.sin_port));
        _thread = std::thread([=, this] { Serve(answer, then); });
    }
    ~RawServer()
    {
        // Wakes an accept that no client has come to, so that the thread can end. The listener is
        // closed only after the join, since the thread still uses it.
        shutdown(_listener, SHUT_RDWR);
        _thread.join();  // the client has let go of the connection, or this never ends
        close(_listener);
    }

    std::string Authority;

private:
    void Serve(const std::string& answer, Then then) const
    {
        const int peer = accept(_listener, nullptr, nullptr);
        std::string bytes(1 << 16, 'x');
        if (peer < 0 || recv(peer, bytes.data(), bytes.size(), 0) < 0) return;
        // MSG_NOSIGNAL turns a connection closed by the client into an error; otherwise SIGPIPE
        // would end the whole test program.
        send(peer, answer.data(), answer.size(), MSG_NOSIGNAL);
        // Overwrites the request that was read, so that the flood holds no line end and an
        // unfinished header stays unfinished.
        bytes.assign(bytes.size(), 'x');
        while (then == SendsForEver && send(peer, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0) {}
        while (then == StaysSilent && recv(peer, bytes.data(), bytes.size(), 0) > 0) {}
        close(peer);
    }

    int _listener;
    std::thread _thread;
};

// A server inside the program that leaves all answering to the test.
struct HeldServer : IWebTransport
{
    struct Echo : ISocketPeer
    {
        std::shared_ptr<SocketInbox> Inbox;
        void Receive(std::string frame) override { Inbox->Push(frame); }
    };

    void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer) override
    {
        Request = request;
        Answer = answer;
    }
    std::unique_ptr<ISocketPeer> Connect(const WebRequest&, std::shared_ptr<SocketInbox> inbox) override
    {
        auto peer = std::make_unique<Echo>();
        // The peer keeps an inbox of its own, because the server's Inbox is replaced at the next
        // connection.
        peer->Inbox = Inbox = inbox;
        return peer;
    }

    WebRequest Request;
    std::shared_ptr<PendingAnswer> Answer;
    std::shared_ptr<SocketInbox> Inbox;
};

struct WebTests : testing::Test
{
    HeldServer Inside;
    FrameLoop Loop;
    OwnedScope Project = Scope::Open(Loop);
    Web& Requests = Project->Add<Web>(Loop);
    WebSocket& Socket = Project->Add<WebSocket>(Requests);

    WebTests()
    {
        Requests.Route("inside:80", Inside);
        Requests.Patience = 1.0 / 60;
    }

    static WebRequest To(std::string address, std::string method = "GET", double timeLimit = 10)
    {
        return {{}, std::move(method), std::move(address), "body", timeLimit};
    }
    // Gives up after 1000 frames, about 16.7 seconds of loop time and so beyond the usual limit of
    // 10.
    void Finish(const Task<>& task)
    {
        for (int frames = 0; frames < 1000 && task.IsPending(); ++frames) Loop.Step(1.0 / 60);
    }
    WebAnswer AnswerOf(const Task<WebAnswer>& task)
    {
        Finish(task);
        return task.operator co_await().await_resume();
    }
    // "none" stands for every outcome but a failure, also for a cancelled task and one that still
    // runs.
    std::string FailureOf(const Task<>& task)
    {
        Finish(task);
        return task.Status() == TaskStatus::Failed ? Describe(task.Error()) : "none";
    }
};
}  // namespace

TEST(WebAddressTests, AnyTextSurvivesTheWayAsASegmentOrAnArgument)
{
    const std::string text = "a b/../c?d=e&f#g%41+\r\nرویا";
    WebAddress address = *WebAddress::Parse("http://[::1]:8470");
    address.Segments = {"groups", text};
    address.Add("names", {text, "b"});

    const WebAddress read = *WebAddress::Parse(address.ToString());
    EXPECT_EQ(read.Authority(), "[::1]:8470");
    EXPECT_EQ(read.Segments, address.Segments);
    EXPECT_EQ(read.ValuesOf("names"), (std::vector<std::string>{text, "b"}));
    // Broken escapes stay as they were written: "%zz" has no hex digits and "%4" only one.
    EXPECT_EQ(WebAddress::Parse("/a?x=%zz%4")->ValueOf("x"), "%zz%4");
    for (const char* bad :
        {"", "host/a", "http://", "http://h:0", "http://h:70000", "http://h:1x", "http://u@h", "http://[::1"})
        EXPECT_FALSE(WebAddress::Parse(bad)) << bad;
}

TEST_F(WebTests, AServerInsideIsAnsweredLikeOneOutside)
{
    WebRequest request = To("http://inside/a", "DELETE");
    // A and a are one name, and the last value wins: two headers remain, with 3 for A.
    request.Headers = {{"A", "1"}, {"B", "2"}, {"a", "3"}};
    Task<WebAnswer> sent = Requests.Send(request);
    EXPECT_EQ(Inside.Request.Headers.size(), 2u);
    EXPECT_EQ(Inside.Request.HeaderOf("A"), "3");
    EXPECT_EQ(Inside.Request.Body, "");
    Inside.Answer->Set(WebAnswer::Of(200, "text"));
    EXPECT_TRUE(sent.IsPending());  // never in the frame of the request
    EXPECT_TRUE(AnswerOf(sent).Ok());
    EXPECT_FALSE(AnswerOf(sent).Text);

    // Nobody answers, so the limit of 10 seconds runs out, counted in steps of the loop.
    EXPECT_EQ(AnswerOf(Requests.Send(To("http://inside/a"))).Fault, "no answer in time");
    EXPECT_NEAR(Loop.RealTime(), 10, 0.1);

    CancelSource wanted;
    sent = Requests.Send(To("http://inside/a"), wanted.Token());
    wanted.Cancel();
    Finish(sent);
    EXPECT_EQ(sent.Status(), TaskStatus::Cancelled);
    EXPECT_TRUE(Inside.Answer->IsAbandoned());

    // A line break in the value would begin a header line of its own.
    request.Headers = {{"A", "1\r\nAuthorization: forged"}};
    EXPECT_EQ(AnswerOf(Requests.Send(request)).Fault, "a header is malformed");
    Requests.IsUnplugged = true;
    EXPECT_EQ(AnswerOf(Requests.Send(To("http://inside/a"))).Fault, "there is no network");
}

TEST_F(WebTests, AnErrorFromTheNetworkKeepsItsTextAndHeaders)
{
    RawServer server("HTTP/1.1 404 Not Found\r\nDATE:  today \r\nContent-Length: 2\r\n\r\nno", RawServer::HangsUp);
    const WebAnswer answer = AnswerOf(Requests.Send(To("http://" + server.Authority)));
    EXPECT_EQ(answer.Status, 404);
    EXPECT_EQ(answer.Text, "no");
    EXPECT_EQ(answer.HeaderOf("date"), "today");
}

TEST_F(WebTests, WhatIsNoAnswerEndsAsAFault)
{
    struct Case
    {
        const char* Name;
        std::string Answer;
        RawServer::Then Then;
    };
    const Case cases[] = {
        {"nothing", "", RawServer::HangsUp},
        {"no HTTP", "SSH-2.0\r\n\r\n", RawServer::HangsUp},
        {"cut off", "HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\n{", RawServer::HangsUp},
        {"silent", "", RawServer::StaysSilent},
        {"stalled", "HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\n{", RawServer::StaysSilent},
        {"endless text", "HTTP/1.1 200 OK\r\n\r\n", RawServer::SendsForEver},
        {"endless header", "HTTP/1.1 200 OK\r\nA: ", RawServer::SendsForEver},
    };
    for (const Case& one : cases)
    {
        SCOPED_TRACE(one.Name);
        // Only the time limit can end a silent connection, so it is kept short there.
        const double limit = one.Then == RawServer::StaysSilent ? 0.2 : 10;
        RawServer forRequest(one.Answer, one.Then), forSocket(one.Answer, one.Then);
        const WebAnswer answer = AnswerOf(Requests.Send(To("http://" + forRequest.Authority, "GET", limit)));
        // An answer broken off in its body counts as none: the 200 it began with is not reported.
        EXPECT_EQ(answer.Status, 0);
        EXPECT_NE(answer.Fault, "");
        EXPECT_NE(FailureOf(Socket.Open(To("ws://" + forSocket.Authority, "GET", limit))), "none");
        Loop.Step(0);
    }
}

TEST_F(WebTests, ARefusedHandshakeTellsItsStatusLine)
{
    RawServer server("HTTP/1.1 401 Unauthorized\r\nContent-Length: 0\r\n\r\n", RawServer::HangsUp);
    EXPECT_EQ(FailureOf(Socket.Open(To("ws://" + server.Authority))), "HandshakeRefused: 401 Unauthorized");
}

TEST_F(WebTests, ASocketOpensAgainAndHearsNothingOfItsFormerConnection)
{
    std::string heard;
    Socket.Received.Subscribe({}, [&](const SocketText& frame) { heard += frame.Text + " "; });
    Socket.Closed.Subscribe({}, [&](const SocketClosed& closed) { heard += "(" + closed.Reason + ") "; });
    auto open = [&] {
        Task<> opening = Socket.Open(To("ws://inside/socket"));
        Inside.Inbox->Accept();
        EXPECT_EQ(FailureOf(opening), "none");
    };

    open();
    const auto former = Inside.Inbox;
    // The echo comes back through this inbox before it is closed, so "one" is heard; "late"
    // follows the close and is dropped.
    Socket.Send("one");
    former->Close("gone");
    former->Push("late");
    Loop.Step(0);
    EXPECT_THROW(Socket.Send("unsent"), SocketFailure);

    open();
    former->Push("stale");
    Socket.Send("two");
    Loop.Step(0);
    Requests.IsUnplugged = true;
    Loop.Step(0);
    EXPECT_EQ(heard, "one (gone) two (there is no network) ");
}

TEST_F(WebTests, ADeviceIsItsDataFolderAndHasOneUser)
{
    const Path folder = "build/device-tests";
    std::filesystem::remove_all(folder);
    auto& pages = Project->Add<Topic<PageRequested>>();
    // Each call builds a new Device, so an equal id has to come from the folder.
    auto idOf = [&](const char* name) {
        return Project->Add<Device>(Project->Add<Files>(folder / name, "assets"), Requests, pages, AppIdentity{}).Id();
    };
    EXPECT_EQ(idOf("a"), idOf("a"));
    EXPECT_NE(idOf("a"), idOf("b"));
    // With its file resized to 35 bytes the device reports UnknownId and invents no new id.
    std::filesystem::resize_file(folder / "b/device-id", 35);
    EXPECT_EQ(idOf("b"), Device::UnknownId);

    // A second program that was started with a link leaves it to the first.
    std::vector<std::string> links;
    auto& device = Project->Add<Device>(Project->Add<Files>(folder / "a", "assets"), Requests, pages, AppIdentity{});
    device.Links.Subscribe({}, [&](const LinkOpened& link) { links.push_back(link.Address); });
    static_cast<IStart&>(device).Start();
    Loop.Step(0);
    Device::HandOverLink(folder / "a", "https://game/play?addfriend=Roya");
    for (int second = 0; second < 3; ++second) Loop.Step(1);
    EXPECT_EQ(links, std::vector<std::string>{"https://game/play?addfriend=Roya"});

    std::optional<FolderLock> first(folder / "a");
    EXPECT_FALSE(first->IsHeldElsewhere());
    // The lock counts within one program too, so a second holder sees the first. A temporary lock
    // ends with its statement.
    EXPECT_TRUE(FolderLock(folder / "a").IsHeldElsewhere());
    EXPECT_FALSE(FolderLock(folder / "b").IsHeldElsewhere());
    first.reset();
    EXPECT_FALSE(FolderLock(folder / "a").IsHeldElsewhere());
}

#include "Framework/Chat/IChatApi.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Server/ClientWorld.h"
#include "Server/GameServer.h"
#include "Server/Network/LoopbackClient.h"
#include "Server/Network/ServingThread.h"
#include <thread>

struct OverLoopback : ClientWorld
{
    Server::GameServer Game{Authored, Server::ServerSettings::Read(Authored)};
    std::optional<Server::HttpServer> Http;
    std::optional<Server::ServingThread> Serving;

    void Listen(Server::HttpServer::Options options = {})
    {
        Http.emplace(Game, std::move(options));
        Network.Port = Http->Port();
        Serving.emplace(*Http);
    }
    int StatusFor(const std::string& bytes)
    {
        Server::LoopbackClient client(Network.Port);
        client.SendBytes(bytes);
        return client.Receive().Status;
    }
};

TEST_F(OverLoopback, TwoGamesChat)
{
    Listen();
    Scope &anna = StartGame(), &ben = StartGame();
    std::string team = Done(anna.Get<ITeamsApi>().CreateTeam({.Name = "Two of us"})).Result.Id, heard;
    Done(ben.Get<ITeamsApi>().JoinTeam(team));
    Done(anna.Get<ITeamManager>().JoinTeamChat());
    anna.Get<ITeamManager>().TeamMessageSubscriber.Subscribe(
        {}, [&](const TeamMessage& message) { heard = FromJson<MessageData>(message.Content).content; });
    Done(ben.Get<IChatApi>().SendMessage({.userId = IdOf(ben), .content = "سلام"}));
    for (int waits = 0; waits < 1000 && heard.empty(); ++waits, Step())
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(heard, "سلام");
}

TEST_F(OverLoopback, TheOldestRealtimeSocketGivesWayWhenThereAreTooMany)
{
    Listen({.MostSockets = 1});
    Scope &anna = StartGame(), &ben = StartGame();
    EXPECT_TRUE(Await(anna.Get<IConnection>().EnsureSocket()));
    EXPECT_TRUE(Await(ben.Get<IConnection>().EnsureSocket()));
    const RealtimeSocket &first = anna.Get<Connection>().Socket(), &second = ben.Get<Connection>().Socket();
    for (int waits = 0; waits < 1000 && first.IsConnected(); ++waits, Step())
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_FALSE(first.IsConnected());
    EXPECT_TRUE(second.IsConnected());
}

TEST_F(OverLoopback, WhatIsNoRequestIsToldSo)
{
    Listen();
    const std::string upgrade = "GET /socket HTTP/1.1\r\nHost: a\r\nUpgrade: websocket\r\nConnection: upgrade\r\n"
                                "Sec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\nSec-WebSocket-Version: 13\r\n";
    const std::pair<std::string, int> cases[] = {{"\x01\x02\x03\r\n\r\n", 400},
        {"POST /call/a HTTP/1.1\r\nContent-Length: minus\r\n\r\n", 400},
        {"POST /call/a HTTP/1.1\r\nContent-Length: 99999999999\r\n\r\n" + std::string(500'000, 'a'), 413},
        {"POST /call/a HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\nfffffff\r\naaaa", 413},
        {"GET / HTTP/1.1\r\nA: " + std::string(40'000, 'a') + "\r\n\r\n", 431}, {"GET /%zz HTTP/1.1\r\n\r\n", 404},
        {"GET /../../etc/passwd HTTP/1.1\r\n\r\n", 404}, {upgrade + "Authorization: Bearer forged\r\n\r\n", 401},
        {"GET /getVersion HTTP/1.1\r\n\r\n", 200}};
    for (const auto& [bytes, status] : cases) EXPECT_EQ(StatusFor(bytes), status) << bytes.substr(0, 80);
}

TEST_F(OverLoopback, ASlowPeerHoldsUpNobodyAndIsDropped)
{
    Listen({.Patience = 1});
    Server::LoopbackClient silent(Network.Port), slow(Network.Port);
    slow.SendBytes("POST /sendReport HTTP/1.1\r\nContent-Length: 100\r\n\r\n{");
    EXPECT_EQ(StatusFor("GET /getVersion HTTP/1.1\r\n\r\n"), 200);
    EXPECT_EQ(slow.Receive().Fault, "closed");
    EXPECT_EQ(silent.Receive().Fault, "closed");
}

TEST_F(OverLoopback, WhoNeverFinishesARequestGivesWayToOthers)
{
    constexpr int MostThatFit = 10;
    Listen({.Room = MostThatFit * Server::GameServer::LargestBody});
    std::deque<Server::LoopbackClient> unfinished;
    for (int i = 0; i < 2 * MostThatFit; ++i)
        unfinished.emplace_back(Network.Port)
            .SendBytes(
                Format("POST /sendReport HTTP/1.1\r\nContent-Length: {0}\r\n\r\n{{", Server::GameServer::LargestBody));
    EXPECT_EQ(StatusFor("GET /getVersion HTTP/1.1\r\n\r\n"), 200);
    EXPECT_EQ(unfinished.front().Receive().Fault, "closed");
    unfinished.back().SendBytes(std::string(Server::GameServer::LargestBody - 1, 'a'));
    EXPECT_EQ(unfinished.back().Receive().Status, 400);
}

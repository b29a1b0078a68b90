/*
 * Runs a real GameServer inside the test process and talks to it as a client would. The
 * constructor adjusts Settings, SetUp starts Game from them, and TearDown fails the test if Lines
 * has gathered faults. The helpers build on one another: RequestOf adds the credentials, CallOf
 * wraps a payload, Send hands the request to Game, and Call and Get unwrap the answer. Requests
 * and sockets share Now, which moves only when a test changes it, so time limits are reached
 * without waiting.
 */
#pragma once
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/PlayerSession.h"
#include "Framework/Teams/TeamRequests.h"
#include "Server/GameServer.h"
#include <gtest/gtest.h>

// A server in memory without its sample world, and players who send it requests as the game would.
struct ServerWorld : testing::Test
{
    // In seconds: 19842 whole days of 86400, so midnight UTC when counted from the Unix epoch.
    static constexpr int64_t Hour = 3600, Monday = 1714348800;

    struct Player
    {
        std::string Id, Username, Token;
    };
    struct Socket
    {
        Server::SocketId Id = 0;
        std::vector<SocketFrame> Pushed;
        SocketFrame LastAnswer;
        bool IsClosed = false;
    };

    // The order of these members matters: Authored is built from Folders and Settings from
    // Authored, and Game, declared after them, is destroyed before them.
    LogWatch Lines;
    Files Folders{"build/server-tests", "assets"};
    Assets Authored{Folders};
    Server::ServerSettings Settings = Server::ServerSettings::Read(Authored);
    std::unique_ptr<Server::GameServer> Game;
    int64_t Now = Monday + Hour;
    int Devices = 0;

    static void SetUpTestSuite() { Log::Off(); }
    ServerWorld()
    {
        Settings.HasSampleWorld = false;
        // Now stands still, so the accounts of a test fall into the same hour, and filling one
        // team already takes dozens.
        Settings.NewAccountsPerHour = 1000;
    }
    void SetUp() override { Start(); }
    void TearDown() override { EXPECT_EQ(Lines.Faults(), ""); }
    void Start()
    {
        // The old server must be gone before the new one is built, or two would live at once.
        Game.reset();
        Game = std::make_unique<Server::GameServer>(Authored, Settings);
    }

    WebRequest RequestOf(const Player& player, std::string method, std::string address, std::string body = {}) const
    {
        WebRequest request;
        request.Method = std::move(method);
        request.Address = std::move(address);
        request.Body = std::move(body);
        request.SetHeader("Authorization", "Bearer " + player.Token);
        request.SetHeader("X-Server-Key", Settings.Key);
        return request;
    }
    WebRequest CallOf(const Player& player, const std::string& name, const std::string& payload = {}) const
    {
        // The payload is text inside the JSON body, so Call has to parse twice to get back to it.
        return RequestOf(player, "POST", "/call/" + name, ToJson(RpcBody{payload}));
    }
    WebAnswer Send(const WebRequest& request) { return Game->Handle(request, Now); }
    int Status(const Player& player, std::string method, std::string address)
    {
        return Send(RequestOf(player, std::move(method), std::move(address))).Status;
    }
    int StatusOfCall(const Player& player, const std::string& name, const std::string& payload = {})
    {
        return Send(CallOf(player, name, payload)).Status;
    }

    // Expects success.
    std::string Call(const Player& player, const std::string& name, const std::string& payload = {})
    {
        WebAnswer answer = Send(CallOf(player, name, payload));
        // ASSERT cannot be used in a function that returns a value, so a failed call is noted and
        // the test goes on.
        EXPECT_EQ(answer.Status, 200) << name << " " << *answer.Text;
        return Json::Parse(*answer.Text)["payload"].AsText();
    }
    template <class Result> Result Get(const Player& player, const std::string& name, const std::string& payload = {})
    {
        return FromJson<Result>(Call(player, name, payload));
    }

    Player SignIn(const std::string& path, const std::string& id)
    {
        WebAnswer answer = Send(RequestOf({}, "POST", path, ToJson(SignInRequest{.Id = id, .Create = true})));
        // The session token itself yields the id, name and token; if it cannot be restored, an
        // empty Player comes back.
        auto session = PlayerSession::Restore(Json::Parse(*answer.Text)["Token"].AsText());
        return session ? Player{session->UserId, session->Username, session->AuthToken} : Player{};
    }
    Player NewPlayer(int level = 0)
    {
        Player player = SignIn("/session/device", Format("test-device-{0}", ++Devices));
        if (level) Call(player, "generic_source", Items({{"Level", level}}));
        return player;
    }

    static std::string Items(std::vector<BankItem> items) { return ToJson(BankItemsDTO(std::move(items))); }
    int Owned(const Player& player, const char* id)
    {
        SyncUserWallet wallet;
        FromJson(wallet, Call(player, "wallet_get"));
        return wallet[id];
    }

    // The leader keeps the coins of a new player.
    std::string NewTeam(const Player& leader, const std::vector<Player>& members = {}, TeamType type = TeamType::Open)
    {
        Call(leader, "generic_source", Items({{"Coin", TeamPrice}}));
        std::string id = Get<TeamData>(leader, "teams_create", ToJson(CreateTeamDTO{"Logo1", "Team", "", type})).Id;
        // In a Closed team they are left as JoinRequest until somebody promotes them.
        for (const Player& member : members) Call(member, "teams_join", id);
        return id;
    }

    std::shared_ptr<Socket> Connect(const Player& player)
    {
        auto socket = std::make_shared<Socket>();
        // The callback shares ownership of the socket, so frames have somewhere to go even after
        // the test lets go of it.
        auto push = [socket](const Server::SharedFrame& text) {
            auto frame = FromJson<SocketFrame>(*text);
            if (frame.Message || frame.Notification) socket->Pushed.push_back(frame);
            else socket->LastAnswer = frame;
        };
        socket->Id =
            Game->Connect(RequestOf(player, "GET", "/socket"), {push, [socket] { socket->IsClosed = true; }}, Now);
        return socket;
    }
    bool Ask(Socket& socket, SocketRequest request)  // whether it was done
    {
        // A fresh number tells the new answer from the last one: if none arrives during Receive,
        // the check below fails instead of reading an old result.
        request.Number = socket.LastAnswer.Number + 1;
        Game->Receive(socket.Id, ToJson(request), Now);
        EXPECT_EQ(socket.LastAnswer.Number, request.Number);
        return socket.LastAnswer.Error.IsNull();
    }
    // The sender named here is only a claim and may differ from the player whose socket carries
    // it, which tests use to forge messages.
    static std::string Saying(const Player& sender, std::string text)
    {
        return ToJson(MessageData{.userId = sender.Id, .content = std::move(text)});
    }
};

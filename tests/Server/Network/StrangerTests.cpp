#include "Server/DamagedWorld.h"
#include "Server/Network/LoopbackClient.h"
#include "Server/Network/ServingThread.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Members.h"
#include <mutex>
#include <system_error>

// A client that sends anything over HTTP and the realtime socket, as one of several players or as nobody. For a long
// run: Server.Network.Tests --gtest_filter=Strangers.* --gtest_shuffle --gtest_repeat=100
struct Strangers : DamagedWorld
{
    std::vector<Player> Players;
    std::map<std::string, Server::LoopbackClient> Sockets;  // by the player's id
    std::optional<Server::HttpServer> Http;
    std::mutex Guard;
    std::function<void()> Job;
    std::optional<Server::ServingThread> Serving;

    void SetUp() override
    {
        Settings.AcceptsStandInTokens = true;
        Settings.SessionSeconds = 1000 * Week;
        Start();
        while (Players.size() < 6) Players.push_back(NewPlayer(Players.size() < 4 ? 60 : 0));
        const std::string team = NewTeam(Players[0], {Players[1], Players[2], Players[3]}, TeamType::Closed);
        for (int accepted : {1, 1, 2})  // the first of them also becomes a co-leader
            Status(Players[0], "POST", Format("/groups/{0}/promote?users={1}", team, Players[accepted].Id));
        NewTeam(Players[4]);

        Http.emplace(*Game, Server::HttpServer::Options{.Now = [this] { return TimeInServer(); }});
        Serving.emplace(*Http);
    }
    void TearDown() override
    {
        Serving.reset();
        Sockets.clear();
        DamagedWorld::TearDown();
    }

    // The game server belongs to its thread, which asks for the time before every request.
    int64_t TimeInServer()
    {
        const std::scoped_lock lock(Guard);
        if (const auto job = std::exchange(Job, nullptr)) job();
        return Now;
    }
    void InServer(std::function<void()> job)
    {
        {
            const std::scoped_lock lock(Guard);
            Job = std::move(job);
        }
        Post("GET /getVersion HTTP/1.1\r\n\r\n");
    }

    // ---- what nobody else may change ----

    struct Data
    {
        std::string OfPlayers, OfOtherTeams, OfOwnTeam;
        Server::Membership Own;  // of the sender
    };

    // Of everybody but the sender, who may ask for friendship, give lives and sign in as somebody new.
    static std::string DataOfPlayers(Server::Call& call, Server::PlayerId sender)
    {
        std::string data = call.Db.Text(
            "SELECT json_array("
            "(SELECT json_group_array(json_array(id, username, display_name, avatar, avatar_url, location, time_zone,"
            "   joined, last_win, last_request)) FROM players WHERE id != ?1 AND id <= 6),"
            "(SELECT json_group_array(json_array(hash, player)) FROM devices WHERE player != ?1 AND player <= 6),"
            "(SELECT json_group_array(json_array(provider, hash, player)) FROM links WHERE player != ?1),"
            "(SELECT json_group_array(json_array(player, record)) FROM events WHERE player != ?1),"
            "(SELECT json_group_array(json_array(player, name, record)) FROM documents WHERE player != ?1),"
            "(SELECT json_group_array(json_array(player, record)) FROM bundles WHERE player != ?1),"
            "(SELECT json_group_array(json_array(player, test, name)) FROM test_groups WHERE player != ?1),"
            "(SELECT json_group_array(json_array(player, request, body)) FROM answers WHERE player != ?1),"
            "(SELECT json_group_array(json_array(player, currency, amount, sender)) FROM inventory"
            "   WHERE player != ?1 AND sender != ?1),"
            "(SELECT json_group_array(json_array(player, other, state)) FROM friends WHERE player != ?1 AND other != "
            "?1),"
            "(SELECT max(id) FROM notifications WHERE player != ?1 AND sender != ?1),"
            "(SELECT json_group_array(json_array(heat, player, score, chests, claimed)) FROM scores WHERE player != "
            "?1),"
            "(SELECT json_group_array(name) FROM leaderboards WHERE creator != ?1),"
            "(SELECT json_group_array(value) FROM secrets))",
            sender);
        for (Server::PlayerId player = 1; player <= 6; ++player)
        {
            Server::Call as = call.As(player);
            Json wallet = Json::Parse(Server::Wallets::Get(as));
            wallet["Wallet"].Remove("HelpsReceived");
            if (player != sender) data += "\n" + wallet.Text();
        }
        return data;
    }

    // Of the given team, or of all others but one that the sender has founded.
    static std::string DataOfTeams(Server::Call& call, Server::PlayerId sender, Server::TeamId team, bool isThat)
    {
        return call.Db.Text(
            "SELECT json_array("
            "(SELECT json_group_array(json_array(id, name, description, logo, type, required_level)) FROM teams"
            "   WHERE (id = ?2) = ?3 AND (?3 OR id NOT IN (SELECT team FROM members WHERE player = ?1 AND role = 0))),"
            "(SELECT json_group_array(json_array(player, team, role, since, helps)) FROM members"
            "   WHERE player != ?1 AND (team = ?2) = ?3),"
            "(SELECT json_group_array(json_array(id, content)) FROM messages"
            "   WHERE sender != ?1 AND code = 0 AND (team = ?2) = ?3),"
            "(SELECT json_group_array(json_array(id, requester, target, currency, wanted, expires)) FROM exchanges"
            "   WHERE requester != ?1 AND (team = ?2) = ?3))",
            sender, team, int64_t(isThat));
    }

    // With the sender's own team as it was before they sent anything.
    Data DataBesides(const Player& sender, std::optional<Server::Membership> own = {})
    {
        Data data;
        InServer([&] {
            Game->Act(0, Now, [&](Server::Call& call) {
                const Server::PlayerId id = Server::Ids::Player.Parse(sender.Id);
                data.Own = own.value_or(Server::Members::Of(call, id));
                data.OfPlayers = DataOfPlayers(call, id);
                data.OfOtherTeams = DataOfTeams(call, id, data.Own.Team, false);
                data.OfOwnTeam = DataOfTeams(call, id, data.Own.Team, true);
            });
        });
        return data;
    }

    // ---- sending anything ----

    std::string Post(const std::string& bytes)  // everything that the server answers
    {
        std::string answers;
        try
        {
            Server::LoopbackClient client(Http->Port());
            client.SendBytes(bytes);
            client.EndSending();
            for (std::string more; !(more = client.ReceiveBytes()).empty();) answers += more;
        }
        catch (const std::system_error&)
        {}  // the server has heard enough of it
        return answers;
    }

    static std::string Frame(char kind, std::string_view payload)
    {
        const uint64_t size = payload.size();
        std::string frame{char(0x80 | kind)};
        frame += char(0x80 | (size < 126 ? size : size < 65536 ? 126 : 127));
        for (int byte = size < 126 ? 0 : size < 65536 ? 2 : 8; byte > 0; --byte)
            frame += char(size >> (8 * (byte - 1)) & 255);
        return frame + std::string(4, '\0') + std::string(payload);  // a mask of zeros changes nothing
    }

    Server::LoopbackClient& SocketOf(const Player& player)
    {
        auto [found, isNew] = Sockets.try_emplace(player.Id, Http->Port());
        Server::LoopbackClient& socket = found->second;
        if (!isNew) return socket;
        socket.SendBytes("GET /socket HTTP/1.1\r\nHost: a\r\nUpgrade: websocket\r\nConnection: upgrade\r\n"
                         "Sec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\nSec-WebSocket-Version: 13\r\n"
                         "Authorization: Bearer " +
                         player.Token + "\r\n\r\n");
        EXPECT_EQ(socket.Receive().Status, 101);
        return socket;
    }

    std::string ChatRequest(const Player& player)
    {
        if (Dice.Chance(0.3f)) return Payload();
        const std::vector<const char*> actions = {"join", "leave", "write", "write", "update", "remove"};
        return Garbled(ToJson(SocketRequest{.Number = Dice.Next(0, 100),
            .Action = Dice.Pick(actions),
            .ChannelId = Format("team-{0}", Dice.Next(1, 4)),
            .MessageId = Format("message-{0}", Dice.Next(1, 50)),
            .Content = Saying(Dice.Chance(0.8f) ? player : Dice.Pick(Players), Word())}));
    }

    void SendOnSocket(const Player& player)
    {
        constexpr char Text = 1, Ping = 9;
        constexpr std::string_view Mark = "read so far";
        std::string heard;
        try
        {
            Server::LoopbackClient& socket = SocketOf(player);
            const std::string frame = Frame(Text, ChatRequest(player)), sent = Garbled(frame);
            socket.SendBytes(sent + Frame(Ping, Mark));
            if (sent != frame) socket.EndSending();  // the server may wait for the rest of it
            while (heard.find(Mark) == std::string::npos)
                if (const std::string more = socket.ReceiveBytes(); !more.empty()) heard += more;
                else break;
            if (sent == frame && heard.find(Mark) != std::string::npos) return;
        }
        catch (const std::system_error&)
        {}
        Sockets.erase(player.Id);
    }

    std::string HttpRequest(const Player& player)
    {
        const std::vector<const char*> kinds = {"player", "player", "team", "exchange", "gift", "tournament", "bundle"};
        WebRequest request = NextRequest(player);
        if (Dice.Chance(0.3f)) request.Body = ToJson(RpcBody{Format("{0}-{1}", Dice.Pick(kinds), Dice.Next(1, 8))});
        if (Dice.Chance(0.3f))
        {
            request.SetHeader("X-Request-Id", std::to_string(Dice.Next(0, 5000)));
            request.SetHeader("X-Request-Time", std::to_string(Now - Dice.Next(-24, 400 * 24) * Hour));
        }
        return Garbled(Server::LoopbackClient::BytesOf(request));
    }
};

TEST_F(Strangers, ChangeNobodysDataButTheirOwn)
{
    int done = 0;
    for (int i = 0; i < 500; ++i)
    {
        InServer([&] { Now += Dice.Next(0, 1200); });
        const Player sender = Dice.Chance(0.1f) ? Player{.Token = Garbled(Players[0].Token + "0")} : Dice.Pick(Players);
        const Data before = DataBesides(sender);
        std::string request, answers;
        if (!sender.Id.empty() && Dice.Chance(0.25f)) SendOnSocket(sender);
        else answers = Post(request = HttpRequest(sender));
        const Data after = DataBesides(sender, before.Own);

        SCOPED_TRACE(Format("request {0} of {1}: {2}", i, sender.Id, request.substr(0, 2000)));
        done += answers.starts_with("HTTP/1.1 200");
        ASSERT_EQ(answers.find("HTTP/1.1 5"), std::string::npos) << answers << Lines.Faults();
        ASSERT_EQ(after.OfPlayers, before.OfPlayers);
        ASSERT_EQ(after.OfOtherTeams, before.OfOtherTeams);
        if (!before.Own.Leads()) ASSERT_EQ(after.OfOwnTeam, before.OfOwnTeam);
    }
    EXPECT_GT(done, 50);  // or the damage is too heavy to reach anything
}

#pragma once
#include "Engine/Services/Scope.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/WebAddress.h"
#include "Framework/Network/Connection.h"
#include "Framework/Network/NetworkInstaller.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <gtest/gtest.h>

// A server that says whatever a test tells it to, also what ours never would. By itself it signs everybody in as "me",
// opens sockets and answers everything with an empty success.
struct ScriptedServer : IWebTransport
{
    using Script = std::function<std::optional<WebAnswer>(const WebRequest&)>;  // none: it stays silent

    std::map<std::string, Script> Scripts;  // by path; "*" for all but the sign-in
    std::vector<std::string> Heard;         // "POST /call/teams_join {…}", "socket join t1"
    std::vector<WebRequest> Requests;
    std::shared_ptr<PendingAnswer> Unanswered;  // of the last request that met silence
    int64_t SessionsEnd = 4'000'000'000;
    int SignIns = 0, SocketsToRefuse = 0;
    std::shared_ptr<SocketInbox> Inbox;  // of the last socket

    static WebAnswer Payload(const std::string& text) { return WebAnswer::Of(200, ToJson(RpcBody{text})); }
    static WebAnswer Fault() { return Payload(R"({"IsFault":true,"Error":"full","FaultKey":"TeamFull"})"); }
    static WebAnswer Rejection() { return WebAnswer::Of(401, R"({"message":"expired","code":16})"); }

    void Answer(const std::string& path, std::optional<WebAnswer> answer)
    {
        Scripts[path] = [answer](const WebRequest&) { return answer; };
    }
    void Push(const SocketFrame& frame) const { Inbox->Push(ToJson(frame)); }

    void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> pending) override
    {
        const std::string target = WebAddress::Parse(request.Address)->Target();
        const std::string path = target.substr(0, target.find('?'));
        const bool isSignIn = path.starts_with("/session/");
        SignIns += isSignIn;
        Requests.push_back(request);
        if (!isSignIn)
            Heard.push_back(request.Method + " " + target + (request.Body.empty() ? "" : " " + request.Body));

        auto script = Scripts.find(Scripts.contains(path) || isSignIn ? path : "*");
        const std::string token = SessionClaims{"me", "Me", SessionsEnd}.Encode() + "." + std::to_string(SignIns);
        if (script == Scripts.end()) pending->Set(WebAnswer::Of(200, isSignIn ? ToJson(SignInAnswer{token}) : "{}"));
        else if (auto answer = script->second(request)) pending->Set(*answer);
        else Unanswered = std::move(pending);
    }

    std::unique_ptr<ISocketPeer> Connect(const WebRequest&, std::shared_ptr<SocketInbox> inbox) override
    {
        if (SocketsToRefuse-- > 0) inbox->Refuse(Protocol::UnauthorizedLine);
        else inbox->Accept();
        Inbox = std::move(inbox);
        return std::make_unique<Peer>(*this);
    }

private:
    struct Peer : ISocketPeer
    {
        explicit Peer(ScriptedServer& server) : Server(server) {}
        void Receive(std::string text) override
        {
            const auto request = FromJson<SocketRequest>(std::string_view(text));
            Server.Heard.push_back("socket " + request.Action + " " + request.ChannelId);
            Server.Push({request.Number, {}, ChatChannel{request.ChannelId, request.ChannelId}, "m1", {}, {}});
        }
        ScriptedServer& Server;
    };
};

// The game's connection to such a server.
struct ScriptedWorld : testing::Test
{
    static constexpr UtcTime Today{std::chrono::sys_days(std::chrono::year(2024) / 5 / 1)};
    const Path Data = "build/connection-tests";
    LogWatch Lines;
    ScriptedServer Server;
    FrameLoop Loop;
    OwnedScope Project;

    static void SetUpTestSuite() { Log::Off(); }
    void SetUp() override
    {
        std::filesystem::remove_all(Data);
        Start();
    }
    virtual void AddClients(Scope&) {}

    void Start()
    {
        Project.reset();
        Project = Scope::Open(Loop, [this](Scope& project) {
            auto& files = project.Add<Files>(Data, "assets");
            project.Add<PlayerPrefsPro>(project.Add<Preferences>(files), DevelopmentBuild{});
            project.Add<Clock>().Set(Today);
            project.Get<Clock>().Set(TimeZone{std::chrono::minutes(210)});
            project.Add<NetworkSettings>(NetworkSettings{.Address = "scripted", .Port = 80, .Key = "key"});
            AddAppEvents(project);
            auto& web = project.Add<Web>(Loop);
            web.Route("scripted:80", Server);
            project.Add<Device>(files, web, project.Get<Topic<PageRequested>>(), AppIdentity{});
            AddConnection(project);
            AddClients(project);
        });
    }

    template <class T> T& Get() { return Project->Get<T>(); }
    void Step(int frames = 1)
    {
        while (frames-- > 0) Loop.Step(1.0 / 60);
    }
    // What the task yields or throws.
    template <class T> T Await(const Task<T>& task)
    {
        for (int frames = 0; frames < 60 * 60 && task.IsPending(); ++frames) Step();
        if (task.IsPending()) throw std::logic_error("the task hangs");
        return task.operator co_await().await_resume();
    }
    bool WasLogged(std::string_view text) const
    {
        return std::ranges::any_of(Lines.Lines, [&](const LogLine& line) { return line.Text.find(text) != text.npos; });
    }
};

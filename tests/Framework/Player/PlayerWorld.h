/*
 * Gives tests a started player project whose web calls are answered from scripts, so that a test
 * can load the data, act, and then read which procedures were called and with what payload. Say
 * and Break set the answer of one procedure, and the fallback script covers addresses without one.
 * The server's list of requests grows until Forget empties it, so the counts and payloads cover
 * what was sent since then.
 */
#pragma once
#include "Engine/Data/Assets.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/ScriptedServer.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Player/PlayerInstaller.h"
#include "Framework/Storage/StorageTopics.h"

// The player's data and their services, with a scripted server that knows a player at level 7 with 500 coins.
struct PlayerWorld : ScriptedWorld
{
    using Texts = std::vector<std::string>;
    static constexpr int Second = 60;  // frames

    bool IsOfflineFirst = true;
    std::string Published;  // names of the messages that are watched

    PlayerWorld()
    {
        // An address with _def in it or _rules at its end gets a zipped document with an empty
        // Value; the rest get an empty payload.
        Server.Scripts["*"] = [](const WebRequest& request) {
            const bool isDefinition =
                request.Address.find("_def") != std::string::npos || request.Address.ends_with("_rules");
            return ScriptedServer::Payload(isDefinition ? GZip::Zip(R"({"Value": {}})") : "");
        };
        Say("wallet_get",
            R"({"Wallet": {"Level": 7, "Coin": 500, "Heart": 2}, "AutoSourceRemTimes": {"Heart": 1714523400}})");
        Say("users_get_profile", R"({"Profile": {"Id": "me", "Username": "Mahtab"}})");
    }

    void AddClients(Scope& project) override
    {
        project.Add<Assets>(project.Get<Files>());
        project.Add<DevelopmentBuild>();
        // Read while the services are added, so IsOfflineFirst must have its value before the
        // start.
        project.Get<IsOffline>().Value = IsOfflineFirst;
        AddPlayer(project);
    }

    void Say(const std::string& procedure, const std::string& payload)
    {
        Server.Answer("/call/" + procedure, ScriptedServer::Payload(payload));
    }
    void Break(const std::string& procedure) { Server.Answer("/call/" + procedure, WebAnswer::Of(503, "{}")); }

    bool Load() { return Await(LoadPlayerData(*Project)); }
    void LoadAndSettle()
    {
        // A failed ASSERT leaves this method only; the test that called it goes on.
        ASSERT_TRUE(Load());
        Step(Second);
        Forget();
    }
    void StartOffline()
    {
        Start();
        Get<Web>().IsUnplugged = true;
    }
    // Starts again with what is on the disk now: the old run gets no chance to save.
    void KillAndStart()
    {
        // Taken while the project still lives: whatever its end writes goes into Data, which the
        // copy then replaces. An older copy must go first, since copying onto existing files
        // fails.
        const Path kept = Data.string() + "-killed";
        std::filesystem::remove_all(kept);
        std::filesystem::copy(Data, kept, std::filesystem::copy_options::recursive);
        Project.reset();
        std::filesystem::remove_all(Data);
        std::filesystem::rename(kept, Data);
        Start();
    }

    void Forget()
    {
        Server.Requests.clear();
        Server.Heard.clear();
        Lines.Lines.clear();
        Published.clear();
    }
    Texts Called() const  // the procedures, in order
    {
        Texts names;
        // The 6 is the length of "/call/": an address ending in /call/wallet_get gives wallet_get.
        for (const WebRequest& request : Server.Requests)
            if (size_t at = request.Address.find("/call/"); at != std::string::npos)
                names.push_back(request.Address.substr(at + 6));
        return names;
    }
    int CallsOf(const std::string& procedure) const { return int(std::ranges::count(Called(), procedure)); }
    std::string PayloadOf(const std::string& procedure) const  // of its last call
    {
        std::string payload;
        // Later matches overwrite earlier ones; without a call the text stays empty.
        for (const WebRequest& request : Server.Requests)
            if (request.Address.ends_with("/" + procedure)) payload = Json::Parse(request.Body)["payload"].AsText();
        return payload;
    }

    template <class... Messages> void Watch()
    {
        (Get<Topic<Messages>>().Subscribe(
             {}, [this](const Messages&) { Published += TypeName(typeid(Messages)) + " "; }),
            ...);
    }
    int Owned(const char* id) { return Get<UserWallet>()[id]; }
    IBankApi& Bank() { return Get<IBankApi>(); }
};

struct OnlinePlayerWorld : PlayerWorld
{
    OnlinePlayerWorld() { IsOfflineFirst = false; }
};

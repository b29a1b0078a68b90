/*
 * Runs game clients and, when a test wants one, the server itself in a single simulated world. A
 * test usually calls StartServer, then StartGame for each device, and drives everything through
 * Await, Done or Pass, which move the clocks and the one shared loop in frames of a sixtieth of a
 * second. A device keeps its files in a folder of its own name, so starting that name again
 * continues from what was saved there. The members build on one another in their order of
 * declaration: folder, files, assets, then the network settings read from them.
 */
#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Services/Scope.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/Web.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Network/Connection.h"
#include "Framework/Network/NetworkInstaller.h"
#include "Framework/Network/NetworkSettings.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Server/Hosting/InProcessServer.h"
#include "Server/Samples/SampleAccount.h"
#include <gtest/gtest.h>

// The game's real clients, without any screen, against the real server.
struct ClientWorld : testing::Test
{
    static constexpr UtcTime Wednesday{std::chrono::sys_days(std::chrono::year(2024) / 5 / 1)};

    LogWatch Lines;
    TemporaryFolder Folder;
    Files Folders{Folder.Path(), "assets"};
    Assets Authored{Folders};
    Clock Time, TimeElsewhere;               // which is that of a server on another machine
    std::map<std::string, Clock> OwnClocks;  // of devices that do not go by Time
    FrameLoop Loop;
    std::unique_ptr<Server::InProcessServer> Inside;
    std::vector<OwnedScope> Games;
    NetworkSettings Network = *Authored.Load<NetworkSettings>("settings/network");

    static void SetUpTestSuite() { Log::Off(); }
    ClientWorld()
    {
        Time.Set(Wednesday);
        TimeElsewhere.Set(Wednesday);
    }
    void TearDown() override
    {
        // The games close before the log is examined, so that an error logged while closing fails
        // the test as well.
        Games.clear();
        for (const LogLine& line : Lines.Lines) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
    }

    void StartServer(const std::string& firstAccount = "new", bool isElsewhere = false)
    {
        // Games opened earlier may be routed to the server that is replaced below, so they have to
        // be closed first.
        Games.clear();
        auto settings = Server::ServerSettings::Read(Authored);
        settings.AcceptsStandInTokens = true;
        settings.FirstAccount = Server::SampleAccount::Read(Authored, firstAccount);
        Inside = std::make_unique<Server::InProcessServer>(Authored, isElsewhere ? TimeElsewhere : Time, settings);
    }

    // On a new device unless one is named; with the server inside, if it was started, else over the network.
    Scope& StartGame(std::string device = NewGuid())
    {
        Scope& game = *Games.emplace_back(Scope::Open(Loop, [&](Scope& project) {
            auto& files = project.Add<Files>(Folder.Path() / device, "assets");
            project.Add<Assets>(files);
            project.Add<PlayerPrefsPro>(project.Add<Preferences>(files), project.Add<DevelopmentBuild>());
            // The choice is made once, when the game opens: to go by its own clock, a device needs
            // its entry in OwnClocks before StartGame.
            project.Provide(OwnClocks.contains(device) ? OwnClocks.at(device) : Time);
            project.Provide(Network);
            AddAppEvents(project);
            auto& web = project.Add<Web>(Loop);
            if (Inside) web.Route(Format("{0}:{1}", Network.Address, Network.Port), *Inside);
            else web.Patience = 1.0 / 60;
            project.Add<Device>(files, web, project.Get<Topic<PageRequested>>(), AppIdentity{});
            InstallNetwork(project);
        }));
        auto& connection = game.Get<Connection>();
        if (!Network.OfflineFirst)
            connection.Insist = [&connection](auto call) { return PressRetry(connection, std::move(call)); };
        bool isLoaded = Await(LoadPlayerData(game));
        // One failure ends a try of an online build, and the test may have asked the server for many.
        for (int tries = 1; !isLoaded && !Network.OfflineFirst && tries < 100; ++tries)
            isLoaded = Await(LoadPlayerData(game));
        EXPECT_TRUE(isLoaded);
        Pass(1);
        return game;
    }
    static Task<Response> PressRetry(Connection& connection, std::function<Task<Response>()> call)
    {
        // The call is held by value in the coroutine, so it outlives the caller and can be made
        // again a second after each unanswered try. An answer that reports an error ends the loop
        // too.
        for (;;)
        {
            const Response response = co_await call();
            if (response.IsAnswered()) co_return response;
            co_await Delay(1, connection.Life());
        }
    }

    void Step()
    {
        // The clocks move before the loop, so what runs in this frame already sees the new time.
        // TimeElsewhere is not moved here; a test that uses it has to set it.
        constexpr Ticks Frame(Ticks::period::den / 60);
        Time.Set(Time.Utc() + Frame);
        for (auto& [device, clock] : OwnClocks) clock.Set(clock.Utc() + Frame);
        Loop.Step(1.0 / 60);
    }
    void Pass(double seconds)
    {
        // A fraction of a frame counts as a whole one: 0.05 seconds are 3 steps, 0.06 are 4.
        for (int frame = 0; frame < seconds * 60; ++frame) Step();
    }
    template <class T> T Await(const Task<T>& task)  // what it yields or throws
    {
        // Gives up after 3600 frames, a minute of game time. A task that is already done takes no
        // step at all.
        for (int frame = 0; frame < 60 * 60 && task.IsPending(); ++frame) Step();
        if (task.IsPending()) throw std::logic_error("the task hangs");
        return task.operator co_await().await_resume();
    }
    template <class R> R Done(const Task<R>& call)  // expects success
    {
        R response = Await(call);
        EXPECT_EQ(response.ErrorMessage(), "");
        return response;
    }
    static std::string IdOf(Scope& game) { return game.Get<IConnection>().GetUserId(); }

    // Two devices of one player, who has joined the star chest. Neither runs yet.
    void SetUpPhoneAndTablet()
    {
        StartServer();
        JoinDTO chest;
        chest.Id = "Chest";
        Done(StartGame("phone").Get<IEventsApi>().Join(chest));
        Pass(1);
        // Both games must not run on a folder while it is copied. The copy gives the tablet the
        // phone's saved files, by which it continues as the same player.
        Games.clear();
        const auto everything = std::filesystem::copy_options::recursive;
        std::filesystem::copy(Folder.Path() / "phone", Folder.Path() / "tablet", everything);
    }
};

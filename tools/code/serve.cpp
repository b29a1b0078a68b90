// The game's server on its own, for several players.
#include "Engine/Base/CommandLine.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/Assets.h"
#include "Server/GameServer.h"
#include "Server/Network/Benchmark.h"
#include "Server/Network/HttpServer.h"
#include <iostream>
#include <sys/resource.h>

namespace
{
struct Launch
{
    Server::ServerSettings Settings;
    Server::HttpServer::Options Network;
    bool WantsHelp = false, WantsBenchmark = false;
};

void ListenOn(const std::string& hostAndPort, Server::HttpServer::Options& network)
{
    size_t colon = hostAndPort.rfind(':');
    int64_t port = colon == std::string::npos ? -1 : ParseNumber(hostAndPort.substr(colon + 1)).value_or(-1);
    if (colon == 0 || port < 0 || port > 65535) throw std::invalid_argument("an address is like 127.0.0.1:8470");
    network.Host = hostAndPort.substr(0, colon);
    if (network.Host.starts_with('[') && network.Host.ends_with(']'))  // as IPv6 is written beside a port
        network.Host = network.Host.substr(1, network.Host.size() - 2);
    network.Port = int(port);
}

std::function<int64_t()> ClockOfFile(const Path& file)
{
    if (!exists(file)) throw std::invalid_argument("there is no file " + file.string());
    return [file, seconds = int64_t()]() mutable {
        std::error_code isGone;  // then the time stands still
        const auto date = std::chrono::file_clock::to_sys(last_write_time(file, isGone));
        if (!isGone) seconds = std::chrono::floor<std::chrono::seconds>(date).time_since_epoch().count();
        return seconds;
    };
}

void AddOptions(CommandLine& options, Launch& launch)
{
    options.Add("--listen", "HOST:PORT",
        "else the address in assets/settings/network.json; with port 0, any that is free",
        [&](auto& text) { ListenOn(text, launch.Network); });
    options.Add("--data", "FOLDER", "keeps the database here; else in build/server",
        [&](auto& text) { launch.Settings.File = Path(text) / "server.db"; });
    options.Add("--empty", "", "a new database gets no computer players",
        [&](auto&) { launch.Settings.HasSampleWorld = false; });
    options.Add("--stand-in-tokens", "",
        "accepts any text as the token of an outside account: whoever guesses it takes the account",
        [&](auto&) { launch.Settings.AcceptsStandInTokens = true; });
    options.Add("--clock", "FILE", "the time is the date of this file: for a career, whose days pass in seconds",
        [&](auto& text) { launch.Network.Now = ClockOfFile(text); });
    options.Add("--bench", "", "measures a server of its own instead", [&](auto&) { launch.WantsBenchmark = true; });
    options.Add("--help", "", "this list", [&](auto&) { launch.WantsHelp = true; });
}

// Each player holds a connection or two, and the usual limit is a thousand.
void AllowManyConnections()
{
    rlimit files{};
    if (getrlimit(RLIMIT_NOFILE, &files)) return;
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

std::string AddressOf(const std::string& host, int port)
{
    const bool isIPv6 = host.find(':') != std::string::npos;
    return (isIPv6 ? "[" + host + "]" : host) + ":" + std::to_string(port);
}

void Serve(const Assets& assets, const Launch& launch)
{
    AllowManyConnections();
    Server::GameServer game(assets, launch.Settings);
    Server::HttpServer http(game, launch.Network);
    http.StopOnSignals();
    std::cout << "Listening on " << AddressOf(launch.Network.Host, http.Port()) << "; the players are kept in "
              << absolute(launch.Settings.File).string() << std::endl;
    http.Run();
}
}  // namespace

int main(int count, char** words)
{
    try
    {
        Files files("build/server", "assets");
        Assets assets(files);
        Launch launch{.Settings = Server::ServerSettings::Read(assets)};
        launch.Settings.File = "build/server/server.db";
        launch.Network.Port = int(assets.ReadJson("settings/network")["Port"].AsWhole());
        CommandLine options;
        AddOptions(options, launch);
        options.Read({words + 1, words + count});
        if (launch.WantsHelp)
            std::cout << "./tools/serve runs the game's server; ./play --server HOST:PORT plays on it.\n"
                      << options.Help();
        else if (launch.WantsBenchmark) Server::RunBenchmark(assets, std::cout);
        else Serve(assets, launch);
        return 0;
    }
    catch (const std::invalid_argument& error)
    {
        std::cerr << error.what() << "; ./tools/serve --help lists the options.\n";
        return 2;
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << "\n";
        return 1;
    }
}

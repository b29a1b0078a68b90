/*
 * Decides which server the game talks to and sets up its side of the network. The options write
 * into the launch, ReadNetworkSettings turns that into an address and port, and AddNetworking
 * registers Web and Device before it installs the network. Without --server, requests to the
 * configured address are routed to a server inside the program, or to one that the launch shares.
 * AddNetworking takes the files, assets, clock, preferences and NetworkSettings from the scope, so
 * they have to be there first.
 */
#include "App/Networking.h"
#include "App/Launch.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Data/Assets.h"
#include "Engine/Services/Scope.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/Web.h"
#include "Engine/Web/WebAddress.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Cache/ObjectCache.h"
#include "Framework/Network/NetworkInstaller.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Server/Hosting/BackgroundServer.h"
#include "Server/Hosting/InProcessServer.h"
#include "Server/Samples/SampleAccount.h"

static WebAddress ServerAddressIn(const std::string& hostAndPort)
{
    std::optional<WebAddress> address = WebAddress::Parse("http://" + hostAndPort);
    if (!address || address->Authority() != hostAndPort) throw std::invalid_argument("a server is like 127.0.0.1:8470");
    return *address;
}

void AddNetworkOptions(CommandLine& options, Launch& launch)
{
    // Parsed here so that a bad address throws while the options are read. The launch keeps the
    // text, and an empty one means the server inside the game.
    options.Add("--server", "HOST:PORT", "plays on this server instead of the one inside the game",
        [&](auto& text) { launch.Server = ServerAddressIn(text).Authority(); });
    options.Add("--account", "NAME", "a fresh player from the samples: new, returning, member, leader, champion",
        [&](auto& text) { launch.Account = text; });
    options.Add("--offline", "", "plays as if the network were gone", [&](auto&) { launch.IsUnplugged = true; });
    options.Add("--online-build", "",
        "every change waits for the server, as with \"OfflineFirst\": false in the settings",
        [&](auto&) { launch.IsOnlineBuild = true; });
    options.Add(
        "--link", "ADDRESS", "begins as if this link had opened the game", [&](auto& text) { launch.Link = text; });
}

NetworkSettings ReadNetworkSettings(Assets& assets, const Launch& launch)
{
    // A copy, so the changes below do not reach the object that Assets loaded.
    NetworkSettings settings = *assets.Load<NetworkSettings>("settings/network");
    if (launch.IsOnlineBuild) settings.OfflineFirst = false;
    // The authored address stays in use even then, as the name under which AddNetworking routes to
    // its own server.
    if (launch.Server.empty()) return settings;
    const WebAddress server = ServerAddressIn(launch.Server);
    settings.Address = server.Host;
    settings.Port = server.Port;
    return settings;
}

// What the account's own device would remember.
static void SetPreferencesOf(const Server::SampleAccount& account, Scope& project)
{
    auto& preferences = project.Get<PlayerPrefsPro>();
    // Taken from the game's clock, which --now may have moved, so that the remembered times fit
    // the day being played. A text of exactly "now" is replaced by these seconds, and is still
    // stored as text.
    const std::string now = std::to_string(UnixSeconds(project.Get<Clock>().Utc()));
    for (const auto& [key, value] : account.Preferences)
        if (value.IsNumber()) preferences.SetInt(key, int32_t(value.AsWhole()));
        else preferences.SetString(key, value.AsText() == "now" ? now : value.AsText());
}

// A new database would know nothing of this player, and its empty wallet would take the place of the device's.
static void RefuseLostDatabase(Scope& project, const Path& file)
{
    // Starting is fine when the device holds no cached wallet, or when the file exists and has
    // content. The order inside the test matters: is_empty throws for a file that does not exist.
    const ObjectCache cache(project.Get<Files>(), project.Get<PlayerPrefsPro>(), project.Get<DevelopmentBuild>());
    if (!cache.HasKeys(ShortTypeName(typeid(UserWallet))) || (exists(file) && !is_empty(file))) return;
    throw std::runtime_error(Format(
        "The database {0} is missing or empty: put it back, or delete its folder to begin anew.", file.string()));
}

static IWebTransport& AddServer(Scope& project, const Launch& launch)
{
    // A shared server is used as it is: the database check, the sample account and the settings
    // below are skipped.
    if (launch.SharedServer)
    {
        project.Provide(*launch.SharedServer);
        return *launch.SharedServer;
    }
    auto& assets = project.Get<Assets>();
    auto& clock = project.Get<Clock>();
    auto settings = Server::ServerSettings::Read(assets);
    settings.File = launch.Data / "server.db";
    RefuseLostDatabase(project, settings.File);
    // It serves one player, who waits for no answer.
    settings.Storage = {.SyncsToDisk = !launch.Headless, .CacheKilobytes = 200, .KeepsStatements = false};
    settings.AcceptsStandInTokens = true;
    settings.SharesPlayersClock = true;
    if (!launch.Account.empty())
    {
        // Server and device get the same sample, so that neither contradicts the other. This has
        // to happen before the settings are moved into the server below.
        settings.FirstAccount = Server::SampleAccount::Read(assets, launch.Account);
        SetPreferencesOf(*settings.FirstAccount, project);
    }
    if (launch.Headless) return project.Add<Server::InProcessServer>(assets, clock, std::move(settings));
    return project.Add<Server::BackgroundServer>(assets, clock, std::move(settings));
}

void AddNetworking(Scope& project, const Launch& launch)
{
    auto& web = project.Add<Web>(project.Loop());
    web.IsUnplugged = launch.IsUnplugged;
    if (launch.Headless) web.Patience = 1.0 / 60;  // or its time limits would pass before any server could answer

    const AppIdentity app = *project.Get<Assets>().Load<AppIdentity>("settings/app");
    project.Add<Device>(project.Get<Files>(), web, project.Get<Topic<PageRequested>>(), app, launch.Link);
    const auto& network = project.Get<NetworkSettings>();
    if (launch.Server.empty()) web.Route(Format("{0}:{1}", network.Address, network.Port), AddServer(project, launch));
    else if (!launch.Account.empty()) throw std::invalid_argument("--account needs the server inside the game");
    // Comes last, when Web, Device and the route are in place.
    InstallNetwork(project);
}

#include "App/Networking.h"
#include "App/CommandLine.h"
#include "App/Launch.h"
#include "Engine/Data/Assets.h"
#include "Engine/Services/Scope.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/Web.h"
#include "Engine/Web/WebAddress.h"
#include "Framework/Network/NetworkInstaller.h"

static WebAddress ServerAddressIn(const std::string& hostAndPort)
{
    std::optional<WebAddress> address = WebAddress::Parse("http://" + hostAndPort);
    if (!address || address->Authority() != hostAndPort) throw std::invalid_argument("a server is like 127.0.0.1:8470");
    return *address;
}

void AddNetworkOptions(CommandLine& options, Launch& launch)
{
    options.Add("--server", "HOST:PORT", "plays on this server instead of the one inside the game",
        [&](auto& text) { launch.Server = ServerAddressIn(text).Authority(); });
    options.Add("--offline", "", "plays as if the network were gone", [&](auto&) { launch.Offline = true; });
    options.Add(
        "--link", "ADDRESS", "begins as if this link had opened the game", [&](auto& text) { launch.Link = text; });
}

NetworkSettings ReadNetworkSettings(Assets& assets, const Launch& launch)
{
    NetworkSettings settings = *assets.Load<NetworkSettings>("settings/network");
    if (launch.Server.empty()) return settings;
    const WebAddress server = ServerAddressIn(launch.Server);
    settings.Address = server.Host;
    settings.Port = server.Port;
    return settings;
}

void AddNetworking(Scope& project, const Launch& launch)
{
    auto& web = project.Add<Web>(project.Loop());
    web.IsOffline = launch.Offline;
    if (launch.Headless) web.Patience = 1.0 / 60;  // or its time limits would pass before any server could answer

    const AppIdentity app = *project.Get<Assets>().Load<AppIdentity>("settings/app");
    project.Add<Device>(project.Get<Files>(), web, project.Get<Topic<PageRequested>>(), app, launch.Link);
    InstallNetwork(project);
}

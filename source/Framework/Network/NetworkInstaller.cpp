#include "Framework/Network/NetworkInstaller.h"
#include "Engine/Services/Scope.h"
#include "Engine/Web/Device.h"
#include "Framework/Network/Connection.h"
#include "Framework/Network/SocialInstaller.h"
#include "Framework/Player/PlayerInstaller.h"
#include "Framework/Time/OnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void InstallNetwork(Scope& project)
{
    using namespace std::chrono;
    const auto begun = steady_clock::now();
    AddConnection(project);
    AddPlayer(project);
    AddSocialClients(project);
    Log::Info("NetworkInstaller Time: {0}", duration_cast<milliseconds>(steady_clock::now() - begun).count());
}

void AddConnection(Scope& project)
{
    const auto& settings = project.Get<NetworkSettings>();
    auto& web = project.Get<Web>();
    auto& clock = project.Get<Clock>();
    project.Add<IsOffline>(IsOffline{settings.OfflineFirst});

    auto& time = project.Add<OnlineTime, IOnlineTime>(clock);
    auto& adapter = project.Add<WebRequestAdapter>(web, time);
    if (settings.Log) adapter.Logger = [](const std::string& line) { Log::Info("{0}", line); };
    auto& client = project.Add<GameServerClient>(settings, adapter);
    auto& socket = project.Add<RealtimeSocket>(web);
    auto& connection = project.Add<Connection, IGameServerConnection, IConnection>(client, socket, time, clock,
        project.Get<Device>(), project.Get<PlayerPrefsPro>(), KeyStore(project.Get<Files>()), project.Loop());
    time.Init(connection);
    if (settings.Log)
        connection.SocketError.Subscribe(connection.Life(),
            [](const SocketFailure& error) { Log::Info("The realtime socket has failed: {0}", error.what()); });
}

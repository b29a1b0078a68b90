#include "App/Tour/Tour.h"
#include "App/Tour/TourSteps.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Shop/Store/StandInPurchaseHandler.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Web/Web.h"
#include "Engine/Web/WebAddress.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/NetworkSettings.h"
#include "Server/Hosting/InProcessServer.h"

namespace
{
struct SilentServer : IWebTransport
{
    void Send(const WebRequest&, std::shared_ptr<PendingAnswer>) override {}
    std::unique_ptr<ISocketPeer> Connect(const WebRequest&, std::shared_ptr<SocketInbox>) override { return nullptr; }
};

void NetworkStep(Tour& tour, Words words)
{
    if (words[0] != "on" && words[0] != "off") throw std::runtime_error("the network is on or off");
    tour.Get<Web>().IsUnplugged = words[0] == "off";
    tour.Step();
}

void SilenceServerStep(Tour& tour, Words)
{
    const auto& settings = tour.Get<NetworkSettings>();
    const WebAddress server{"http", settings.Address, settings.Port, {}, {}};
    tour.Get<Web>().Route(server.Authority(), tour.Project().Add<SilentServer>());
}

void LoseAnswerStep(Tour& tour, Words words)
{
    tour.Get<Server::InProcessServer>().FailNext(words[0], Server::InProcessServer::Failure::AnswerLost);
}

void StoreStep(Tour& tour, Words words)
{
    if (words[0] != "on" && words[0] != "off") throw std::runtime_error("the store is on or off");
    tour.Get<StandInPurchaseHandler>().IsSilent = words[0] == "off";
}

Task<> CallAndLog(Scope& project, ConnectionType type, std::string procedure, std::string payload)
{
    auto& connection = project.Get<IGameServerConnection>();
    const Response response =
        co_await project.Get<NetworkCaller>().Invoke([&] { return Caught(connection.Rpc(procedure, payload)); }, type);
    Log::Info("{0} ends in {1}", procedure,
        response.IsSuccessful() ? "success"
        : response.IsFault()    ? "fault"
                                : "failure");
}

void CallStep(Tour& tour, Words words)
{
    const auto& names = EnumNames<ConnectionType>;
    const auto name = std::ranges::find(names, words[0]);
    if (name == names.end()) throw std::runtime_error(words[0] + " is no ConnectionType");
    CallAndLog(tour.Project(), ConnectionType(name - names.begin()), words[1], words.size() > 2 ? words[2] : "")
        .Forget();
    tour.Step();
}
}  // namespace

std::span<const TourStep> NetworkSteps()
{
    static constexpr TourStep Steps[] = {
        {"network on|off", NetworkStep},
        {"silence-server", SilenceServerStep},
        {"slow-server SECONDS", [](Tour& tour, Words words) { tour.SlowServer(CommandLine::Number(words[0])); }},
        {"lose-answer REQUEST", LoseAnswerStep},
        {"store on|off", StoreStep},
        {"call TYPE PROCEDURE [PAYLOAD]", CallStep},
    };
    return Steps;
}

#include "App/TimedStep.h"
#include "App/Game.h"
#include "Engine/Base/Stopwatch.h"
#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Engine/Draw/Pictures/Pictures.h"
#include "Server/Hosting/InProcessServer.h"
#include <chrono>
#include <thread>

double TimedStep(Game& game)
{
    const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(16667);
    const auto* server = game.Project().Find<Server::InProcessServer>();
    const double servedBefore = server ? server->WorkedMs : 0;
    const Stopwatch frame;
    game.Step(1.0 / 60);
    const double taken = frame.Milliseconds() - (server ? server->WorkedMs - servedBefore : 0);
    const PictureLoader& loader = *game.Project().Get<Pictures>().Packing().Loader;
    while (loader.IsBusy() && std::chrono::steady_clock::now() < next)
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    return taken;
}

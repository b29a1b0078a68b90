#include "App/Stopwatch.h"
#include "App/Game.h"
#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Engine/Draw/Pictures/Pictures.h"
#include <chrono>
#include <thread>

double Stopwatch::Now()
{
    timespec time{};
    clock_gettime(Source, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double TimedStep(Game& game)
{
    const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(16667);
    const Stopwatch frame;
    game.Step(1.0 / 60);
    const double taken = frame.Milliseconds();
    const PictureLoader& loader = *game.Project().Get<Pictures>().Packing().Loader;
    while (loader.IsBusy() && std::chrono::steady_clock::now() < next)
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    return taken;
}

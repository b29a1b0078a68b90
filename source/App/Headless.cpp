#include "App/Headless.h"
#include "App/Game.h"
#include "App/Script.h"
#include "Engine/Base/Log.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/SoftPainter.h"
#include <iostream>
#include <unistd.h>

namespace
{
constexpr int FramesPerSecond = 60;

// A data folder of its own for one run, unless one is named.
class FreshFolder
{
public:
    explicit FreshFolder(std::filesystem::path& place)
    {
        if (!place.empty()) return;
        _made = place = std::filesystem::temp_directory_path() / ("play-" + std::to_string(getpid()));
        std::filesystem::create_directories(place);
    }
    ~FreshFolder()
    {
        std::error_code ignored;
        if (!_made.empty()) std::filesystem::remove_all(_made, ignored);
    }

private:
    std::filesystem::path _made;
};

bool HasErrors(const LogWatch& watch)
{
    return std::any_of(watch.Lines.begin(), watch.Lines.end(), [](const LogLine& line) { return line.Level == LogLevel::Error; });
}
}

int PlayHeadless(const Launch& asked)
{
    LogWatch watch;
    Launch launch = asked;
    FreshFolder data(launch.Data);
    std::optional<Script> script;
    if (!launch.Input.empty()) script.emplace(launch.Input);
    double seconds = launch.Seconds.value_or((script ? script->End() : 0) + 1);
    int64_t frames = std::max<int64_t>(1, std::llround(seconds * FramesPerSecond));
    int64_t every = std::max<int64_t>(1, std::llround(launch.PicturesEvery * FramesPerSecond));
    if (!launch.Pictures.empty()) std::filesystem::create_directories(launch.Pictures);

    SoftPainter painter(int(launch.Size.X), int(launch.Size.Y));
    {
        Game game(launch);
        auto& screen = game.Project().Get<Screen>();
        game.Project().Get<Pictures>().Packing().IsExact = true;
        for (int64_t frame = 1; frame <= frames; ++frame)
        {
            if (script) script->Play(double(frame) / FramesPerSecond, game.Project());
            bool last = frame == frames && !launch.Picture.empty(), one = !launch.Pictures.empty() && frame % every == 0;
            screen.DrawWith(last || one ? &painter : nullptr);
            game.Step(1.0 / FramesPerSecond);
            if (last) painter.Pixels().SavePng(launch.Picture);
            if (one)
            {
                std::string number = std::to_string(frame / every);
                painter.Pixels().SavePng(launch.Pictures / (std::string(5 - std::min<size_t>(5, number.size()), '0') + number + ".png"));
            }
        }
        screen.DrawWith(nullptr);
    }
    if (!HasErrors(watch)) return 0;
    std::cerr << "Errors were logged.\n";
    return 1;
}

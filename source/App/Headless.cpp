#include "App/Headless.h"
#include "App/Game.h"
#include "App/Script.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/SoftPainter.h"
#include <iostream>

namespace
{
constexpr int FramesPerSecond = 60;
constexpr double LongestPlay = 3600;  // seconds, for what should end by itself

std::string Numbered(int64_t picture)  // in the order of their names
{
    std::string number = std::to_string(picture);
    return std::string(5 - std::min<size_t>(5, number.size()), '0') + number + ".png";
}

// Only errors are kept, or hours of play would fill the memory with lines.
void DropAllButErrors(LogWatch& watch)
{
    std::erase_if(watch.Lines, [](const LogLine& line) { return line.Level != LogLevel::Error; });
}
}  // namespace

int PlayHeadless(const Launch& asked)
{
    LogWatch watch;
    Launch launch = asked;
    // The same input gives the same boards, unless a player's own time goes on.
    if (!launch.Now)
        launch.Now = launch.Data.empty() ? std::chrono::sys_days(std::chrono::year(2024) / 5 / 1) : Clock().Utc();
    std::optional<TemporaryFolder> fresh;
    if (launch.Data.empty()) launch.Data = fresh.emplace().Path();
    std::optional<Script> script;
    if (!launch.Input.empty()) script.emplace(launch.Input, launch.Size);
    double seconds =
        launch.Seconds.value_or(launch.HasEnded ? LongestPlay : (script ? script->End() : 0) + launch.LeastSeconds);
    int64_t every = std::max<int64_t>(1, std::llround(launch.PicturesEvery * FramesPerSecond));
    if (!launch.Pictures.empty()) std::filesystem::create_directories(launch.Pictures);
    if (launch.Picture.has_parent_path()) std::filesystem::create_directories(launch.Picture.parent_path());
    {
        SoftPainter painter(int(launch.Size.X), int(launch.Size.Y));
        Game game(launch);
        auto& screen = game.Project().Get<Screen>();
        game.Project().Get<Pictures>().Packing().IsExact = true;
        screen.DrawWith(&painter);
        screen.DrawsFrames = false;
        auto save = [&](const std::filesystem::path& file) {
            screen.Draw();
            painter.Pixels().SavePng(file);
        };
        auto isOver = [&](int64_t frame) {
            return double(frame) > seconds * FramesPerSecond + 0.5 || (launch.HasEnded && launch.HasEnded());
        };
        for (int64_t frame = 1; frame == 1 || !isOver(frame); ++frame)
        {
            if (script) script->Play(double(frame) / FramesPerSecond, game.Project());
            game.Step(1.0 / FramesPerSecond);
            DropAllButErrors(watch);
            if (launch.Pictures.empty()) continue;
            if (std::string name = launch.NextPicture ? launch.NextPicture() : ""; !name.empty())
                save(launch.Pictures / (name + ".png"));
            if (!launch.NextPicture && frame % every == 0) save(launch.Pictures / Numbered(frame / every));
        }
        if (!launch.Picture.empty()) save(launch.Picture);
        screen.DrawWith(nullptr);
    }
    DropAllButErrors(watch);
    if (watch.Lines.empty()) return 0;
    std::cerr << "Errors were logged.\n";
    return 1;
}

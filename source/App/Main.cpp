#include "App/CommandLine.h"
#include "App/Headless.h"
#include "App/Networking.h"
#include "App/Project.h"
#include "App/Window.h"
#include "Engine/Data/FolderLock.h"
#include <SDL.h>
#include <iostream>

namespace
{
Vector2 SizeIn(const std::string& text)
{
    size_t cross = std::min(text.find('x'), text.size());
    Vector2 size{float(CommandLine::Number(text.substr(0, cross))),
        float(CommandLine::Number(text.substr(std::min(cross + 1, text.size()))))};
    if (size.X < 16 || size.Y < 16 || size.X > 8192 || size.Y > 8192)
        throw std::invalid_argument("a size is like 720x1280");
    return size;
}

void AddPlaying(CommandLine& options, Launch& launch)
{
    options.Add("--headless", "", "plays without a window, as fast as it can", [&](auto&) { launch.Headless = true; });
    options.Add("--seconds", "N", "of play; else until the input has ended",
        [&](auto& text) { launch.Seconds = CommandLine::Number(text); });
    options.Add("--input", "FILE", "touches, one a line: 0.5 tap 360 1140 (drag, down, move, up, back, type)",
        [&](auto& text) { launch.Input = text; });
    options.Add("--picture", "FILE", "a PNG of the last frame", [&](auto& text) {
        launch.Picture = text;
        launch.Headless = true;
    });
    options.Add("--pictures", "FOLDER", "a PNG every second", [&](auto& text) {
        launch.Pictures = text;
        launch.Headless = true;
    });
    options.Add("--every", "SECONDS", "the time between those",
        [&](auto& text) { launch.PicturesEvery = CommandLine::Number(text); });
    options.Add("--size", "WxH", "of the screen, in pixels", [&](auto& text) { launch.Size = SizeIn(text); });
    options.Add("--notch", "PIXELS", "at the top of the screen, to keep clear of",
        [&](auto& text) { launch.Notch = float(CommandLine::Number(text)); });
    options.Add("--language", "fa|en", "else Persian in Iran, English elsewhere", [&](auto& text) {
        if (text != "fa" && text != "en") throw std::invalid_argument("the language is fa or en");
        launch.Language = text;
    });
    options.Add("--data", "FOLDER", "keeps the player's progress here", [&](auto& text) { launch.Data = text; });
}

// Each server has a folder of its own, so that what was played on one is never sent to another.
std::filesystem::path PlayersFolder(const std::string& server)
{
    std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath("", "match-three"), SDL_free);
    const std::filesystem::path own = folder ? folder.get() : "build/data";
    return server.empty() ? own : own / "servers" / server;
}

int Play(Launch& launch)
{
    if (launch.Data.empty() && launch.Headless) return PlayHeadless(launch);  // in a fresh folder
    if (launch.Data.empty()) launch.Data = PlayersFolder(launch.Server);
    const FolderLock lock(launch.Data);  // two copies would overwrite each other's progress
    if (lock.IsHeldElsewhere())
        throw std::runtime_error("The game is already running with the progress in " + launch.Data.string() + ".");
    return launch.Headless ? PlayHeadless(launch) : PlayInWindow(launch);
}
}  // namespace

int main(int count, char** words)
{
    Launch launch;
    CommandLine options;
    bool wantsHelp = false;
    AddPlaying(options, launch);
    AddNetworkOptions(options, launch);
    AddModes(options, launch);
    options.Add("--help", "", "this list", [&](auto&) { wantsHelp = true; });
    try
    {
        options.Read({words + 1, words + count});
        if (wantsHelp) return std::cout << "./play starts the game.\n" << options.Help(), 0;
        return Play(launch);
    }
    catch (const std::invalid_argument& error)
    {
        std::cerr << error.what() << "; ./play --help lists the options.\n";
        return 2;
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << "\n";
        return 1;
    }
}

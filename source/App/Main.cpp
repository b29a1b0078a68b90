#include "App/Career/PlayCareer.h"
#include "App/Headless.h"
#include "App/Options.h"
#include "App/Window.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Data/FolderLock.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Web/Device.h"
#include <SDL.h>
#include <iostream>

namespace
{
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
    const bool isMadeUp = !launch.Wallet.empty() || !launch.Account.empty();
    if (isMadeUp && exists(launch.Data) && !is_empty(launch.Data))
        throw std::invalid_argument("--wallet and --account are for a fresh data folder only");
    // Neither a made-up player nor a level or mini-game that is only tried out may change the real player's progress.
    const bool isTrial = isMadeUp || launch.Begin;
    std::optional<TemporaryFolder> fresh;
    if (launch.Data.empty()) launch.Data = isTrial ? fresh.emplace().Path() : PlayersFolder(launch.Server);
    const FolderLock lock(launch.Data);  // two copies would overwrite each other's progress
    if (lock.IsHeldElsewhere() && !launch.Link.empty())
    {
        Device::HandOverLink(launch.Data, launch.Link);
        return std::cout << "The game that is running opens the link.\n", 0;
    }
    if (lock.IsHeldElsewhere())
        throw std::runtime_error("The game is already running with the progress in " + launch.Data.string() + ".");
    return launch.Headless ? PlayHeadless(launch) : PlayInWindow(launch);
}
}  // namespace

int main(int count, char** words)
{
    Launch launch;
    launch.ReportsCrashes = true;
    CommandLine options;
    bool wantsHelp = false;
    AddOptions(options, launch);
    CareerSettings career;
    AddCareerOptions(options, career);
    options.Add("--help", "", "this list", [&](auto&) { wantsHelp = true; });
    try
    {
        options.Read({words + 1, words + count});
        if (wantsHelp) return std::cout << "./play starts the game.\n" << options.Help(), 0;
        return career.Wins > 0 ? PlayCareer(career, {words + 1, words + count}) : Play(launch);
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

#include "App/Game.h"
#include "App/Project.h"
#include "App/StartingWallet.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/Network/IConnection.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Boot/PreLoad.h"
#include <thread>

static constexpr double GameFrameTime = 1.0 / 60;  // of the frames that nobody sees

static Task<> LoadPlayerOrFail(Scope& project)
{
    if (!co_await LoadPlayerData(project))
        throw std::runtime_error("The player's progress cannot be loaded, since the server does not answer.");
}

Game::Game(const Launch& launch) : _project(Scope::Open(_loop, ComposeProject, launch)), _movesClock(launch.Now)
{
    const bool isMadeUp = !launch.Wallet.empty() || !launch.Account.empty();
    if (launch.OpensGame && !launch.Begin && !isMadeUp) Boot(launch);
    else BeginLoaded(launch);
}

void Game::Boot(const Launch& launch)
{
    Log::Info("{0}", launch.Data.string());
    if (!launch.Headless && !_project->Get<DevelopmentBuild>().Value) Log::Off();
    PreLoad::LoadNextScene(*_project);
}

// Developers' starts go round the loading page: they need the player's data before anything is shown.
void Game::BeginLoaded(const Launch& launch)
{
    const std::vector<BankItem> wallet = ReadAmounts(*_project, launch.Wallet);  // fails at once, if at all
    LoadPlayer(launch);
    if (launch.Headless || !launch.Wallet.empty()) WaitForServerWallet();
    SetStartingWallet(*_project, wallet);
    if (launch.Begin) launch.Begin(*_project);
    else if (launch.OpensGame) _project->Get<VelmoraScenes>().LoadMenu(false).Forget();
}

void Game::Step(double seconds)
{
    if (_movesClock && _project)
    {
        auto& clock = _project->Get<Clock>();
        clock.Set(clock.Utc() + std::chrono::round<Ticks>(std::chrono::duration<double>(seconds)));
    }
    _loop.Step(seconds);
}

void Game::LoadPlayer(const Launch& launch)
{
    const bool waitsForServer = !launch.Headless;  // its time limits count these frames
    const Task<> loading = LoadPlayerOrFail(*_project);
    while (loading.IsPending())
    {
        Step(GameFrameTime);
        if (waitsForServer) std::this_thread::sleep_for(std::chrono::duration<double>(GameFrameTime));
    }
    if (std::exception_ptr error = loading.Error()) std::rethrow_exception(error);
}

// Once in a run the server's wallet takes the place of the device's. Scripted play begins after that, so that it is the
// same every time and may put into the wallet what it needs.
void Game::WaitForServerWallet()
{
    constexpr double Patience = 30;  // game seconds
    const auto& connection = _project->Get<IConnection>();
    const auto& validator = _project->Get<OfflineDataValidator>();
    while (connection.IsOnline() && !validator.IsDone() && _loop.Time() < Patience) Step(GameFrameTime);
}

void Game::Quit()
{
    if (!_project) return;
    constexpr double Patience = 2;
    Task<> quitting = AnnounceQuitting(*_project);
    for (double waited = 0; waited < Patience && quitting.Status() == TaskStatus::Pending; waited += GameFrameTime)
        Step(GameFrameTime);
    _project.reset();
}

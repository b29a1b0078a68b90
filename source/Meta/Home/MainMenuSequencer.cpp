#include "Meta/Home/MainMenuSequencer.h"

#include "Common/Level/LevelResults.h"
#include "Common/Progress/MadnessLogic.h"
#include "Common/ShellMessages.h"
#include "Engine/Base/Log.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"

#include <array>

static void RunStep(const MenuSteps::Action& step)
{
    if (step) step();
}

MainMenuSequencer::MainMenuSequencer()
{
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { OnMenuSceneLoaded().Forget(); });
    _gameOpened->Subscribe(Life(), [this](const GameOpened&) { OnMenuLeft(); });
    _miniGameChanged->Subscribe(Life(), [this](const MiniGameStateChanged& miniGame) {
        if (miniGame.Opened) OnMenuLeft();
    });
}

void MainMenuSequencer::SkipAnimations()
{
    _skipRequested = true;
    if (_state == State::GameReward || _state == State::LevelUp) Hurry();
}

Task<bool> MainMenuSequencer::WaitForDoneAsync()
{
    if (!_run) co_return false;
    const Task<bool> run = *_run;
    co_return co_await run;
}

Task<> MainMenuSequencer::OnMenuSceneLoaded()
{
    const CancelToken visit = _visit.Begin();
    RunStep(_steps->SetLocalNotifications);
    _isAboutToRun = true;
    _block.emplace(&*_loading, _menu->Closing());  // a dialog opened now would get the menu's tutorials laid over it
    co_await Frames(2, visit);
    _isAboutToRun = false;
    _run = ExecuteOnMenuLoad(visit);
}

// The result has been shown. Left standing, it would fly and bring its gift again after a level that is given up.
void MainMenuSequencer::OnMenuLeft()
{
    *_levelResults = {.LevelIndex = _levelResults->LevelIndex, .Results = {}};
    _visit.Cancel();
    if (IsRunning()) ComeToRest();
    _isAboutToRun = false;
}

Task<bool> MainMenuSequencer::ExecuteOnMenuLoad(CancelToken visit)
{
    _skipRequested = false;
    _opened = {};
    _state = State::AreaCompleted;

    const Task<> tasks = DoTasks(visit);
    co_await tasks.Ended();
    if (visit.IsCancelled() || _menu->Closing().IsCancelled()) co_return true;  // it has come to rest already

    try
    {
        co_await tasks;
    }
    catch (const std::exception& error)
    {
        Log::Error("Exception: {0}", error.what());
    }
    catch (const Cancelled&)
    {}
    if (tasks.Status() != TaskStatus::Succeeded) RunStep(_steps->PlayIdle);
    ComeToRest();
    co_return _opened.Prize || _opened.Other;
}

Task<> MainMenuSequencer::DoTasks(CancelToken visit)
{
    co_await Play(_steps->ShowWelcomeBack, visit);
    if (!HasWon()) RunStep(_steps->PlayIdle);
    RunStep(_steps->PreparePrize);
    co_await ExecuteAreaTasks(visit);
    co_await ExecuteGameRewardTasks(visit);

    _state = State::Chest;
    if (co_await ExecuteChestTask(visit)) _opened.Prize = true;
    _state = State::PowerUp;
    if (co_await Show(_steps->GiftPowerUp, visit)) _opened.Prize = true;
    visit.ThrowIfCancelled();

    if (HasWon()) co_await ExecuteLevelUpTask(visit);
    if (_skipRequested) _opened.Prize = false;

    // What a tutorial lifts out of the menu would lie over the loading overlay, too.
    co_await WaitWhile([this] { return _loading->IsActive(); }, visit);
    _block.reset();
    co_await Play(_steps->AwaitLoginEvents, visit);
    if (co_await ShowTutorials(visit)) _opened.Other = true;
    else co_await ExecuteOpenDialogs(visit);
}

Task<> MainMenuSequencer::ExecuteAreaTasks(CancelToken visit)
{
    co_await Play(_steps->PlayAreaCompleted, visit);
    co_await Play(_steps->PlayEpisodeCompleted, visit);
    co_await Play(_steps->PlayChampionUnlocked, visit);
}

Task<> MainMenuSequencer::ExecuteGameRewardTasks(CancelToken visit)
{
    BeginSkippable(State::GameReward);
    co_await Play(_steps->FlyRewards, visit);
    EndSkippable();
}

// At the level of the timed events the star chest opens once more, then gives its place to their panel.
Task<bool> MainMenuSequencer::ExecuteChestTask(CancelToken visit)
{
    const int level = (*_wallet)[BankId::Level];
    if (level < MadnessLogic::UnlockLevel) co_return co_await Show(_steps->OpenChest, visit);
    if (MadnessLogic::HasReplacedStarChest(level, *_preferences))
        co_return co_await Show(_steps->PlayMadnessPrize, visit);

    const bool hasOpened = co_await Show(_steps->OpenChest, visit);
    const Task<> change = Play(_steps->PlayChangePanel, visit);
    RunStep(_steps->SetMadnessPanel);
    co_await change;
    co_return hasOpened;
}

Task<> MainMenuSequencer::ExecuteLevelUpTask(CancelToken visit)
{
    constexpr double UntilNewCaption = 0.4;  // seconds

    if (_opened.Prize) _skipRequested = false;  // the player has stopped to look at it
    BeginSkippable(State::LevelUp);
    const Task<> levelUp = Play(_steps->PlayLevelUp, visit);
    co_await Delay(UntilNewCaption, visit);
    RunStep(_steps->SetAnimEnd);
    co_await levelUp;
    RunStep(_steps->PlayIdle);
    EndSkippable();
}

// The merge screen is open again after its mini-game. And while a slow server was awaited, the player may have gone on.
Task<> MainMenuSequencer::WaitForPlayer(CancelToken visit)
{
    constexpr double Rest = 0.5;  // seconds: a dialog may lead to the next one, or into a level
    const auto isBusy = [this] { return _loading->IsActive() || _loading->IsRCBlocked() || _steps->IsPlayerBusy(); };
    while (isBusy())
    {
        _opened.Other = true;
        co_await WaitWhile(isBusy, visit);
        co_await Delay(Rest, visit);
    }
}

Task<bool> MainMenuSequencer::ShowTutorials(CancelToken visit)
{
    for (const MenuSteps::Offer& tutorial : _steps->Tutorials)
    {
        co_await WaitForPlayer(visit);
        if (co_await Show(tutorial, visit)) co_return true;
    }
    co_return false;
}

Task<> MainMenuSequencer::ExecuteOpenDialogs(CancelToken visit)
{
    const std::array dialogs = {_steps->OpenDailyReward, _steps->OpenLevelTournament, _steps->OpenLevelTournamentReward,
        _steps->OpenInTeamTournament, _steps->OpenTeamsTournament, _steps->OpenZestlePassReward, _steps->AskForRating};
    for (const MenuSteps::Offer& dialog : dialogs)
    {
        co_await WaitForPlayer(visit);
        if (co_await Show(dialog, visit)) _opened.Other = true;
    }
}

// A step may lead into a level. What follows it must not open in the hidden menu.
Task<> MainMenuSequencer::Play(MenuSteps::Sequence step, CancelToken visit)
{
    if (step) co_await step();
    visit.ThrowIfCancelled();
}

Task<bool> MainMenuSequencer::Show(MenuSteps::Offer step, CancelToken visit)
{
    visit.ThrowIfCancelled();
    if (!step) co_return false;
    co_return co_await step();
}

void MainMenuSequencer::BeginSkippable(State state)
{
    _state = state;
    if (_skipRequested) Hurry();
    else SkipOffered.Publish(true);
}

void MainMenuSequencer::EndSkippable()
{
    _hurry.reset();
    SkipOffered.Publish(false);
}

// However a run ends, it leaves a menu that can be played.
void MainMenuSequencer::ComeToRest()
{
    _state = State::AreaCompleted;
    _block.reset();
    EndSkippable();
    RunStep(_steps->SetAnimEnd);
}

bool MainMenuSequencer::HasWon() const { return _levelResults->HasResult && _levelResults->Win; }

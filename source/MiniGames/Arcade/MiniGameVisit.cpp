#include "MiniGames/Arcade/MiniGameVisit.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/EpisodeMiniGame.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/SceneLoader.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"

Task<> MiniGameVisit::Enter(MiniGameRef game, Ref<AnimatedDialog> from)
{
    if (!IsOnTheWay()) _way = GoThere(std::move(game), std::move(from));
    return _way;
}

Task<> MiniGameVisit::BackToMenu()
{
    if (!IsOnTheWay()) _way = GoBack();
    return _way;
}

Task<> MiniGameVisit::GiveUp()
{
    if (!IsOnTheWay() && !_isOver) _collection->SkipMiniGame();
    return BackToMenu();
}

void MiniGameVisit::EndFreeRun()
{
    if (!IsLeaving() && !std::exchange(_isOver, true)) _collection->SetWin();
}

void MiniGameVisit::BeginPaidRun(const std::string& episodeId)
{
    _paidRun = EpisodeMiniGame::PaidRunKey(episodeId);
    _preferences->SetInt(_paidRun, 1);
}

void MiniGameVisit::EndPaidRun() { _preferences->DeleteKey(std::exchange(_paidRun, {})); }

Task<> MiniGameVisit::GoThere(MiniGameRef game, Ref<AnimatedDialog> from)
{
    _leaving.Cancel();  // another game may be played, from which this one was chosen
    const LoadingPanel::Handle cover = co_await _loading->Activate(LoadingType::ToLevel);
    if (from) co_await from->CloseAnimatedAsync();
    _collection->SetGameTemp(std::move(game));  // last: the home page selects its own offer at every refresh
    _loader->Unload("MiniGame");
    _leaving.Renew();
    _isOver = false;

    const Task<> loading = _scenes->LoadMiniGame();
    if (co_await loading.Ended() != TaskStatus::Failed) co_return;  // it is cancelled when the program ends
    Log::Exception(loading.Error(), "loading a mini-game");
    co_await ShowMenu();
}

Task<> MiniGameVisit::GoBack()
{
    _leaving.Cancel();
    EndPaidRun();
    const LoadingPanel::Handle cover = co_await _loading->Activate(LoadingType::ToMenu);
    co_await ShowMenu();
}

Task<> MiniGameVisit::ShowMenu()
{
    co_await _scenes->LoadMenu(true);
    _stateChanged->Publish({false});
    co_await NextFrame(Life());
}

#include "Common/Scenes/VelmoraScenes.h"
#include "Common/Scenes/GameParent.h"
#include "Common/Scenes/ILoadingPanel.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/MiniGameParent.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Pictures/Pictures.h"
#include "Engine/Motion/Motions.h"

using Mode = SceneLoader::Mode;

// A scene that has just been shown gets some frames to lay itself out.
static constexpr double MenuSettleSeconds = 0.3, MiniGameSettleSeconds = 0.2;

Task<> VelmoraScenes::LoadGame()
{
    const bool leavesMenu = _states->Is(GameStates::Menu);
    _states->EndGameState(GameStates::Menu);
    Mode mode = _roots->Menu ? Mode::Additive : Mode::Single;
    if (_roots->Menu) _roots->Menu->SetActive(false);
    _motions->KillAll();
    co_await NextFrame(Life());
    // Not at a replay or on the way back: after a long level, the whole menu has not been seen for minutes.
    if (leavesMenu) _pictures->ReleaseUnseen();
    try
    {
        if (_roots->Game) _roots->Game->SetActive(true);
        else _loader->Load("Game", mode);
    }
    catch (...)
    {
        if (_roots->Menu) _roots->Menu->SetActive(true);  // the player must not be left with nothing
        throw;
    }
    _gameOpenedPub->Publish();
}

Task<> VelmoraScenes::LoadMenu(bool unloadUnusedAssets, bool fromMiniGame)
{
    _states->EndGameState(GameStates::Level);
    bool keepsLevel = _roots->Game && !fromMiniGame;
    if (keepsLevel) _roots->Game->SetActive(false);
    const bool isFirstVisit = !_roots->Menu;
    if (isFirstVisit) _loader->Load("MainMenu", keepsLevel ? Mode::Additive : Mode::Single);
    if (std::exchange(_minigameLoaded, false)) _loader->Unload("MiniGame");
    if (_roots->Menu) _roots->Menu->SetActive(true);
    co_await OpenMenu();
    // A menu that has just been loaded takes the overlay down itself. The player would see these frames, which take
    // long; the next return makes up for it.
    if (unloadUnusedAssets && !isFirstVisit)
    {
        co_await NextFrame(Life());
        _assets->Trim();
    }
    co_await NextFrame(Life());
}

// Its sequence holds touches back from then on: a dialog opened sooner would lie between a lesson and its button.
Task<> VelmoraScenes::OpenMenu()
{
    const TouchBlock block(_loading);
    co_await Delay(MenuSettleSeconds, Life());
    try
    {
        _menuOpenedPub->Publish();
    }
    catch (const std::exception& error)
    {
        Log::Error("Error MenuOpened: {0}", error.what());
    }
}

Task<> VelmoraScenes::LoadMiniGame()
{
    _states->EndGameState(GameStates::Menu);
    _motions->KillAll();
    if (_roots->Menu) _roots->Menu->SetActive(false);
    _miniGameOpenedPub->Publish({true});
    co_await NextFrame(Life());
    if (_roots->MiniGame) _roots->MiniGame->SetActive(true);
    else _loader->Load("MiniGame", Mode::Additive);
    co_await Delay(MiniGameSettleSeconds, Life());
    _minigameLoaded = true;
}

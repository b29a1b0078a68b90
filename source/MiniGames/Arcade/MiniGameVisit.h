#pragma once
#include "Common/ShellMessages.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "MiniGames/Arcade/MiniGameCatalogue.h"

class AnimatedDialog;
class LoadingPanel;
class MiniGamesCollection;
class PlayerPrefsPro;
class SceneLoader;
class VelmoraScenes;

// The way into a mini-game and back to the menu, both behind the loading overlay. It outlives both scenes.
class MiniGameVisit : public Object
{
public:
    // Closes the dialog that offered the game, if there is one. A game that cannot be loaded leads back to the menu.
    Task<> Enter(MiniGameRef game, Ref<AnimatedDialog> from = {});
    Task<> BackToMenu();
    Task<> GiveUp();  // the same, counted as a skip unless the run is over

    void EndFreeRun();  // of a game that is played for no prize: it ends the offer, however the player leaves now

    // A run that an episode's board has been paid for, until it ends. After a kill it may be played again.
    void BeginPaidRun(const std::string& episodeId);
    void EndPaidRun();

    bool IsOnTheWay() const { return _way.IsPending(); }  // further calls then do nothing
    bool IsLeaving() const { return IsOnTheWay() && _leaving.IsCancelled(); }
    CancelToken Leaving() const { return _leaving.Token(); }  // cancelled when the player sets out for the menu

private:
    Task<> GoThere(MiniGameRef game, Ref<AnimatedDialog> from);
    Task<> GoBack();
    Task<> ShowMenu();

    Service<VelmoraScenes> _scenes;
    Service<SceneLoader> _loader;
    Service<LoadingPanel> _loading;
    Service<MiniGamesCollection> _collection;
    Service<PlayerPrefsPro> _preferences;
    Service<Topic<MiniGameStateChanged>> _stateChanged;
    std::string _paidRun;  // the preference that keeps it; empty in a game that no board has paid for
    Task<> _way;
    CancelSource _leaving;
    bool _isOver = false;
};

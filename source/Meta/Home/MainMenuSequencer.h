#pragma once
#include "Common/Menu/Latest.h"
#include "Common/Scenes/ILoadingPanel.h"
#include "Engine/Services/Scope.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/TimeFactor.h"
#include "Meta/Home/MenuSteps.h"

#include <optional>

class PlayerPrefsPro;
class UserWallet;
struct GameOpened;
struct LevelResults;
struct MenuOpened;
struct MiniGameStateChanged;

// Whenever the menu opens, plays what the last level has left and offers what has become due: one thing after another,
// never two dialogs at once. A service of the menu.
class MainMenuSequencer : public Object
{
public:
    enum class State : uint8_t { AreaCompleted, GameReward, Chest, PowerUp, LevelUp };

    static constexpr double SkipTimeScale = 5;

    MainMenuSequencer();

    Topic<bool> SkipOffered;  // whether what plays now may be hurried

    void SkipAnimations();
    Task<bool> WaitForDoneAsync();  // the newest run; true when it has opened a chest, a gift, a tutorial or a dialog
    bool IsRunning() const { return _isAboutToRun || (_run && _run->IsPending()); }

private:
    struct Opened
    {
        bool Prize = false;  // a chest or a gift
        bool Other = false;  // a tutorial or a dialog
    };

    Task<> OnMenuSceneLoaded();
    void OnMenuLeft();
    Task<bool> ExecuteOnMenuLoad(CancelToken visit);
    Task<> DoTasks(CancelToken visit);
    Task<> ExecuteAreaTasks(CancelToken visit);
    Task<> ExecuteGameRewardTasks(CancelToken visit);
    Task<bool> ExecuteChestTask(CancelToken visit);
    Task<> ExecuteLevelUpTask(CancelToken visit);
    Task<> WaitForPlayer(CancelToken visit);
    Task<bool> ShowTutorials(CancelToken visit);
    Task<> ExecuteOpenDialogs(CancelToken visit);

    Task<> Play(MenuSteps::Sequence step, CancelToken visit);
    Task<bool> Show(MenuSteps::Offer step, CancelToken visit);
    void BeginSkippable(State state);
    void EndSkippable();
    void Hurry() { _hurry.emplace(*_loop, SkipTimeScale, _menu->Closing()); }
    void ComeToRest();
    bool HasWon() const;

    Service<const Scope> _menu;
    Service<const MenuSteps> _steps;
    Service<LevelResults> _levelResults;
    Service<const UserWallet> _wallet;
    Service<const PlayerPrefsPro> _preferences;
    Service<ILoadingPanel> _loading;
    Service<FrameLoop> _loop;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<GameOpened>> _gameOpened;
    Service<Topic<MiniGameStateChanged>> _miniGameChanged;

    Latest _visit;  // from the opening of the menu until the player leaves it
    std::optional<Task<bool>> _run;
    std::optional<TouchBlock> _block;  // until the prizes are shown
    std::optional<TimeFactor> _hurry;  // the player has skipped what plays now
    State _state = State::AreaCompleted;
    Opened _opened;
    bool _skipRequested = false, _isAboutToRun = false;
};

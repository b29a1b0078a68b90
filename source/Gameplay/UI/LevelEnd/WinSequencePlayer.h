#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/Dialogs/Spawnable.h"
#include "Engine/Interface/Button.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/LevelEnd/WinDialog.h"

class AnalyticsManager;
class GameMusic;
class GridView;
class IIngameSoundManager;
class InGameMenu;
class LevelManager;
class ParticleStartPos;
class ProgressionDataManager;
class Screen;
class SessionManager;
class WinRecorder;
struct AppQuitting;
namespace Core
{
class GoalTracker;
}

// Ends a won level. All that it earns is recorded as soon as the winning move begins; what follows is a celebration
// that the player may skip: the moves that are left become boosters, these go off, and bring coins.
class WinSequencePlayer : public Component
{
public:
    // For developers: the level is over at once.
    Task<> CheatWin();
    Task<> CheatLoose();

    void Created() override;
    void Destroyed() override { _listening.Cancel(); }
    void Fields(FieldList& f) override;

private:
    Task<> BeforeMovePlayed(Core::BeforeMovePlay move);
    int PlayOutWin();  // returns the coins that the celebration will bring
    void AfterMovePlayed(const Core::AfterMovePlay& move);
    void Skip();
    void ShowSkipButton(bool state);

    // The celebration.
    Task<> PlayWin(int remainingMove);
    Task<> Praise();
    Task<> ConvertMoves(int remainingMove);
    Task<> SkipFirstLevel();
    int FinishedLessons() const;
    DifficultyPrize Prize() const;

    AssetRef<Template> _beforeRemMoveConversion;  // a word of praise
    Ref<Button> _skipButton;
    Ref<SceneObject> _objTapToSkip;
    float _delayBetweenParticles = 0.1f;  // seconds between two moves that become boosters

    Service<HudServices> _services;
    Service<WinRecorder> _recorder;
    Service<AnalyticsManager> _analytics;
    Service<SessionManager> _session;
    Service<ProgressionDataManager> _progression;
    Service<GridView> _gridView;
    Service<LevelManager> _levelManager;
    Service<InGameMenu> _menu;
    Service<Core::GoalTracker> _goals;
    Service<const Core::LevelData> _levelData;
    Service<IIngameSoundManager> _sounds;
    Service<GameMusic> _music;
    Service<Topic<Core::NeedTargetSet>> _needTargetSet;
    Service<WinDialog::Factory> _winDialogFactory;
    Service<Topic<Core::BeforeMovePlay>> _beforeMove;
    Service<Topic<Core::AfterMovePlay>> _afterMove;
    Service<const Screen> _screen;
    OptionalService<ParticleStartPos> _trailStart;
    OptionalService<Topic<AppQuitting>> _quitting;

    CancelSource _listening;  // until the celebration begins
    Task<> _celebration;
    bool _played = false;             // the winning move has begun
    bool _afterMoveReceived = false;  // and ended
    bool _isCounted = false;          // the last booster has gone off: nothing is left to skip
    bool _skip = false, _skipShowed = false;
    int _remainingMove = 0, _coins = 0;
    int _lessons = 0;  // finished before this win
};

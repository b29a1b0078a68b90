#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Services/Topic.h"
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/Flappy/FlappyConfig.h"

class FlappyCourse;
class FlappyEvents;
class FlappyPlayer;
class FlappyUI;
class MiniGameFrame;
class Motions;
class Random;
struct FocusChanged;
struct IRemoteTexts;

// What a booster pays, and how it looks.
struct MiniGameReward
{
    PictureRef Icon;
    int PoolTag = 0;
    std::string BankId;
    void Fields(FieldList& f);
};

// An endless flight between columns, faster and faster. Each metre, obstacle and coin is a point.
class FlappyManager : public MiniGameBehaviour
{
public:
    void StartPlaying();  // the first run; later it ends a pause
    void BtnPauseClicked();
    void BtnResumeClicked();
    void OnPoint();
    void OnEggCollected();
    Task<> OnLost();
    void Retry() override;
    void Stayed() override { BtnPauseClicked(); }  // nobody reads a question with a finger ready to flap

    bool IsAlive() const { return _alive; }
    int Metres() const { return _meterPassed; }
    float TimeScale() const { return _timeScale; }  // the speed factor
    const FlappyConfig& Config() const { return _config; }

    void Created() override;
    void Started() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    Task<> TryGetConfig();
    void StartRun();
    void SetTimeScale(float factor);
    void CountMetre();
    void WaitForReturnedPlayer();
    void SetPaused(bool paused);
    void ShowPanel(SceneObject& panel, bool shown);

    Ref<FlappyEvents> _events;
    Ref<FlappyPlayer> _player;
    Ref<FlappyCourse> _course;
    Ref<FlappyUI> _ui;
    Ref<Button> _tutorial, _pauseOverlay, _btnPause;
    std::vector<MiniGameReward> _rewards;

    Service<Motions> _motions;
    Service<Random> _random;
    Service<IRemoteTexts> _configs;
    Service<const MiniGameVisit> _currentVisit;
    Service<const MiniGameFrame> _frame;
    Service<Topic<FocusChanged>> _focus;
    FlappyConfig _config;
    MiniGameReward _selectedReward;
    CancelSource _run;  // ends the speed-up and the counting of metres
    float _timeScale = 1;
    int _meterPassed = 0;
    Motion _panelFade;
    std::optional<Pause> _pause;
    bool _alive = false, _alreadyPlayed = false;
};

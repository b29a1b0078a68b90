#include "MiniGames/Flappy/FlappyManager.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/Utility/IRemoteTexts.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"
#include "MiniGames/Flappy/FlappyCourse.h"
#include "MiniGames/Flappy/FlappyPlayer.h"
#include "MiniGames/Flappy/FlappyUI.h"

void MiniGameReward::Fields(FieldList& f) { f.FIELDS(Icon, PoolTag, BankId); }

void FlappyManager::Created()
{
    _focus->Subscribe(Life(), [this](const FocusChanged& changed) {
        if (changed.HasFocus) WaitForReturnedPlayer();
    });
}

void FlappyManager::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(_events, _course, _ui, _pauseOverlay, _rewards);
    f("Player", _player)("tutorial", _tutorial)("btnPuse", _btnPause);
}

void FlappyManager::Started()
{
    _tutorial->AddListener([this] { StartPlaying(); }, Life());
    _pauseOverlay->AddListener([this] { BtnResumeClicked(); }, Life());
    _btnPause->AddListener([this] { BtnPauseClicked(); }, Life());

    AnalyticsData.GameName = NameOf(MiniGameNames::Flappy);
    _selectedReward = _random->Pick(_rewards);
    SpecialBankId = _selectedReward.BankId;
    _ui->ShowBooster(_selectedReward.Icon);
    _ui->ResetUI();
    TryGetConfig().Forget();
}

// The player may leave in full flight, and the menu shall not inherit its speed.
void FlappyManager::Destroyed() { _motions->TimeScale = 1; }

Task<> FlappyManager::TryGetConfig()
{
    const std::optional<std::string> text = co_await _configs->GetConfig("FlappyKing");
    try
    {
        if (text && !text->empty()) _config = FlappyConfig::Read(*text);
    }
    catch (const BadData& error)
    {
        Log::Error("The operators' record FlappyKing cannot be read: {0}", error.what());
    }
}

// ---- a run ----

void FlappyManager::StartPlaying()
{
    if (std::exchange(_alreadyPlayed, true)) return BtnResumeClicked();
    ShowPanel(_tutorial->Owner(), false);
    StartRun();
    _events->OnStartAction.Publish();
}

void FlappyManager::Retry()
{
    MiniGameBehaviour::Retry();
    ++AnalyticsData.Attempt;
    _ui->ResetUI();
    _player->ResetIt();
    _events->OnRetryAction.Publish();
    StartRun();
}

void FlappyManager::StartRun()
{
    _run.Cancel();
    _run.Renew();
    _alive = true;
    StartReport();
    _ui->ShowPauseButton(true);

    SetTimeScale(_config.StartTimeScale);
    Animate(*this, _timeScale, _config.MaxTimeScale, _config.IncreaseTimeScaleDuration,
        [this](float factor) { SetTimeScale(factor); }, {.Curve = Linear})
        .KillWith(_run.Token());

    _meterPassed = 0;
    CountMetre();
    Animate(*this, 0, 1, 1, [](float) {}, {.Loops = -1}).KillWith(_run.Token()).OnLoop([this] { CountMetre(); });
    _course->Begin(_selectedReward.PoolTag);
}

// The factor hurries every tween, and what scrolls once more: metres pass at the factor, columns at its square, and the
// speed-up hurries itself.
void FlappyManager::SetTimeScale(float factor)
{
    _motions->TimeScale = _timeScale = factor;
    _events->OnSpeedUp.Publish(factor);
}

Task<> FlappyManager::OnLost()
{
    if (!std::exchange(_alive, false)) co_return;
    _run.Cancel();
    _motions->TimeScale = 1;
    _ui->ShowPauseButton(false);
    _events->OnLostAction.Publish();
    AnalyticsData.SpecialData = _meterPassed;
    EndReport();
    EarnPrize();

    co_await Delay(1, Life());
    if (!_alive) co_await PlayTryAgain();
}

// ---- scoring ----

void FlappyManager::CountMetre()
{
    OnPoint();
    _ui->ShowMetres(++_meterPassed);
}

void FlappyManager::OnPoint()
{
    AddScore(1);
    _ui->ShowScore(Record);
}

void FlappyManager::OnEggCollected()
{
    constexpr int MinutesPerBooster = 5;
    _ui->CountBoosters(SpecialCollectable, SpecialCollectable + MinutesPerBooster);
    SpecialCollectable += MinutesPerBooster;
}

// ---- pausing ----

// After a crash the button is still sliding away, and a pause would hold up the prize; on the way out, the menu.
void FlappyManager::BtnPauseClicked()
{
    if (_alive && !_pause && !_currentVisit->IsLeaving()) SetPaused(true);
}

// Time stood still while the player looked elsewhere; nobody comes back with a finger ready to flap.
void FlappyManager::WaitForReturnedPlayer()
{
    if (!_frame->IsAsking()) BtnPauseClicked();
}

void FlappyManager::BtnResumeClicked()
{
    if (_pause) SetPaused(false);
}

void FlappyManager::SetPaused(bool paused)
{
    if (paused) _pause.emplace(Memory()->Loop(), _currentVisit->Leaving());
    else _pause.reset();
    if (paused) _player->PauseIt();
    else _player->ResumeIt();
    _ui->ShowPauseButton(!paused);
    ShowPanel(_pauseOverlay->Owner(), paused);
}

void FlappyManager::ShowPanel(SceneObject& panel, bool shown)
{
    _panelFade.Complete();
    if (shown) panel.SetActive(true);
    auto& group = panel.Get<Group>();
    group.BlocksPointer = shown;  // under a panel that fades away, the next tap already flies
    _panelFade = Fade(group, shown ? 1 : 0, 0.2, {.Unscaled = true}).OnEnd([&panel, shown] { panel.SetActive(shown); });
}

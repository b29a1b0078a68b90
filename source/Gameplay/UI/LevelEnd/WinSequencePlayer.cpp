#include "Gameplay/UI/LevelEnd/WinSequencePlayer.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Analytics/SessionManager.h"
#include "Common/Controls/PopUp.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/Bank/BankIds.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/UI/LevelEnd/LevelManager.h"
#include "Gameplay/UI/LevelEnd/WinRecorder.h"
#include "Gameplay/UI/Sound/GameMusic.h"
#include "Gameplay/Visual/GridView.h"
#include "Gameplay/Visual/ParticleStartPos.h"

void WinSequencePlayer::Created()
{
    _beforeMove->Subscribe(
        _listening.Token(), [this](const Core::BeforeMovePlay& move) { BeforeMovePlayed(move).Forget(); });
    _afterMove->Subscribe(_listening.Token(), [this](const Core::AfterMovePlay& move) { AfterMovePlayed(move); });
    if (_skipButton) _skipButton->AddListener([this] { Skip(); }, Life());
    if (_quitting)
        _quitting->Subscribe(Life(), [this](const AppQuitting& quits) {
            if (!_played) return;
            Skip();  // so that the level is still reported as won
            quits.Finish(_celebration);
        });
}

void WinSequencePlayer::Fields(FieldList& f)
{
    f.FIELDS(_beforeRemMoveConversion, _skipButton, _objTapToSkip, _delayBetweenParticles);
}

// ---- the winning move ----

Task<> WinSequencePlayer::BeforeMovePlayed(Core::BeforeMovePlay move)
{
    if (!move.GridResult->IsWin || !move.GridResult->IsGameEnded || std::exchange(_played, true)) co_return;
    _remainingMove = move.GridResult->RemainingMoves;
    _menu->HideBar();
    if (_services->IsCharacterNervous()) _services->Animate(CharacterAnimation::NervousToIdle);
    _lessons = FinishedLessons();
    _coins = PlayOutWin();
    _recorder->RecordWin(Prize(), _coins);
    _progression->OnWinRecorded();
    _session->SetLevelPassed();

    co_await Delay(3, Life());
    if (_afterMoveReceived || _listening.IsCancelled() || _lessons < 1) co_return;
    _skipShowed = true;
    ShowSkipButton(true);
}

void WinSequencePlayer::AfterMovePlayed(const Core::AfterMovePlay& move)
{
    if (!move.GridResult->IsWin || !move.GridResult->IsGameEnded) return;
    Log::Info("Win");
    _sounds->SetState(GameState::End);
    _afterMoveReceived = true;
    _celebration = PlayWin(move.RemainingMove());
}

void WinSequencePlayer::Skip()
{
    if (std::exchange(_skip, true)) return;
    _gridView->ForceCancelAllAnimations();
    ShowSkipButton(false);
    if (!_afterMoveReceived) _celebration = PlayWin(_remainingMove);
}

void WinSequencePlayer::ShowSkipButton(bool state)
{
    if (_skipButton && state) OpenPopUp(_skipButton->Owner());
    else if (_skipButton) ClosePopUp(_skipButton->Owner());
    if (_objTapToSkip) _objTapToSkip->SetActive(state);
}

// Skipping is offered to players who have seen the celebration before. Where there are no tutorial levels, the first
// regular ones count.
int WinSequencePlayer::FinishedLessons() const
{
    return _services->Wallet[_services->Levels.TutorialLevelCount > 0 ? BankId::TutorialLevel : BankId::Level];
}

DifficultyPrize WinSequencePlayer::Prize() const
{
    const CurrentLevel& level = _services->Level;
    DifficultyPrize prize = _services->Levels.GetDifficultyPrize(_levelData->Difficulty);
    if (level.LevelType == LevelType::Tutorial && level.Level > 0) prize.Coin = 0;  // it was paid the first time
    return prize;
}

int WinSequencePlayer::PlayOutWin()
{
    try
    {
        const int launched = _gridView->PlayOutWin();
        const int coins = std::max(0, _goals->GetRemainingGoal(Core::PieceId::Coin)) + launched;
        auto factor = _services->Bank.Currencies.find("BetaFactor");
        return factor == _services->Bank.Currencies.end() ? coins : coins * factor->second.BaseValue;
    }
    catch (const std::exception& error)  // the win counts all the same
    {
        Log::Exception(error, "playing out a win");
        return 0;
    }
}

// ---- the celebration ----

Task<> WinSequencePlayer::PlayWin(int remainingMove)
{
    if (_listening.IsCancelled()) co_return;
    _listening.Cancel();
    HudServices& game = *_services;
    const CurrentLevel& level = game.Level;
    if (_lessons >= 2 && _skipButton && !_skipShowed && !_skip) OpenPopUp(_skipButton->Owner());
    _analytics->SendLevelFinish(level.TypeName(), level.AnalyticLevelId, level.StartTime);
    _progression->OnLevelEnded(LevelCompletionState::Won, remainingMove, {});
    game.Animate(CharacterAnimation::SupperHappy);
    _music->Stop();
    co_await Praise();

    if (_objTapToSkip && _skipButton && IsPopUpOpen(_skipButton->Owner())) _objTapToSkip->SetActive(true);
    const int initialCoins = Prize().Coin;
    _menu->ShowCoinTarget(initialCoins);
    try
    {
        co_await ConvertMoves(remainingMove);
    }
    catch (const Cancelled&)
    {
        throw;
    }
    catch (...)  // the player still gets on
    {
        Log::Exception(std::current_exception(), "celebrating a win");
    }
    _isCounted = true;
    ShowSkipButton(false);
    _needTargetSet->Publish({Core::PieceId::Coin, _coins + initialCoins});
    co_await _recorder->FinishWin();
    _winDialogFactory->Create().Forget();
}

Task<> WinSequencePlayer::Praise()
{
    if (!_beforeRemMoveConversion) co_return;
    const double until = Owner().Loop().Time() + 0.2;
    co_await WaitWhile([this, until] { return !_skip && Owner().Loop().Time() < until; }, Life());
    if (_skip) co_return;
    Ref<SceneObject> praise = _beforeRemMoveConversion->Copy(Owner().In(), *Owner().Parent());
    Motion playing = praise->Get<Timeline>().Play();
    co_await WaitWhile([this, playing] { return !_skip && playing.IsRunning(); }, Life());
    if (praise) praise->Destroy();
}

Task<> WinSequencePlayer::ConvertMoves(int remainingMove)
{
    // The trails to the new boosters begin at the number of moves, which stands on the screen and not in the world.
    Camera* camera = _screen->Main();
    if (_trailStart && camera) _trailStart->Owner().SetPosition(camera->ToWorld(_menu->PlaceOfMoves()));

    if (!_skip) _services->Animate(CharacterAnimation::ConsumeMove);
    std::vector<Task<>> conversions;
    for (int i = 0; i < remainingMove; ++i)
    {
        conversions.push_back(_gridView->ConsumeRemainingMoves(_skip));
        if (!_skip) co_await DelayIfAny(_delayBetweenParticles, Life());
    }
    co_await All(std::move(conversions));
    if (!_skip) _services->Animate(CharacterAnimation::LaunchBooster);
    if (_services->Level.Level == 0 && _lessons == 1) SkipFirstLevel().Forget();

    co_await _gridView->LaunchRemainingBoosters(_skip);
}

Task<> WinSequencePlayer::SkipFirstLevel()
{
    co_await Delay(2, Life());
    if (!_skipShowed && !_skip && !_isCounted) ShowSkipButton(true);
}

// ---- for developers ----

Task<> WinSequencePlayer::CheatWin()
{
    if (std::exchange(_played, true)) co_return;
    _listening.Cancel();
    _recorder->RecordWin({.Coin = 10, .RewardFactor = 1}, 0);
    co_await _recorder->FinishWin();
    _winDialogFactory->Create().Forget();
}

Task<> WinSequencePlayer::CheatLoose()
{
    if (_played) return {};
    return _levelManager->ExecuteOutOfMoveTasks();
}

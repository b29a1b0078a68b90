#include "Gameplay/UI/LevelEnd/WinSequencePlayer.h"
#include "Common/Shell/IAreaLogic.h"
#include "Common/Shell/IMadnessLogic.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Users/MyProfile.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/UI/LevelEnd/WinRecord.h"
#include "Gameplay/UI/LevelSounds.h"
#include "Gameplay/UI/LevelsCollection.h"
#include "Gameplay/Visual/GridView.h"
#include "Gameplay/Visual/ParticleStartPos.h"

void WinSequencePlayer::Init(HudServices& services, IRecordApi& records, const LevelsCollection& levels,
    GridView& gridView, InGameMenu& menu, Core::GoalTracker& goals, const Core::LevelData& levelData,
    Topic<Core::BeforeMovePlay>& beforeMove, Topic<Core::AfterMovePlay>& afterMove)
{
    _services = &services;
    _records = &records;
    _levels = &levels;
    _gridView = &gridView;
    _menu = &menu;
    _goals = &goals;
    _levelData = &levelData;
    beforeMove.Subscribe(
        _listening.Token(), [this](const Core::BeforeMovePlay& move) { BeforeMovePlayed(move).Forget(); });
    afterMove.Subscribe(_listening.Token(), [this](const Core::AfterMovePlay& move) { AfterMovePlayed(move); });
}

void WinSequencePlayer::Created()
{
    ShowSkipButton(false);
    if (_skipButton) _skipButton->AddListener([this] { Skip(); }, Life());
    if (auto* quitting = Owner().In().Find<Topic<AppQuitting>>())
        quitting->Subscribe(Life(), [this](const AppQuitting& quits) {
            if (!_played) return;
            Skip();  // what the feast would bring is not lost
            quits.Finish(_celebration);
        });
}

void WinSequencePlayer::Fields(FieldList& f)
{
    f("_beforeRemMoveConversion", _beforeRemMoveConversion)("_skipButton", _skipButton)("_objTapToSkip", _objTapToSkip);
    f("_delayBetweenParticles", _delayBetweenParticles);
}

// ---- the winning move ----

Task<> WinSequencePlayer::BeforeMovePlayed(Core::BeforeMovePlay move)
{
    if (!move.GridResult->IsWin || !move.GridResult->IsGameEnded || std::exchange(_played, true)) co_return;
    _remainingMove = move.GridResult->RemainingMoves;
    _menu->HideBar();
    if (_services->IsCharacterNervous()) _services->Animate(CharacterAnimation::NervousToIdle);
    int lessons = FinishedLessons();
    _preWin = SendPreWinRequest(Prize());

    co_await Delay(3, Life());
    if (_afterMoveReceived || _listening.IsCancelled() || lessons < 1) co_return;
    _skipShowed = true;
    ShowSkipButton(true);
}

void WinSequencePlayer::AfterMovePlayed(const Core::AfterMovePlay& move)
{
    if (!move.GridResult->IsWin || !move.GridResult->IsGameEnded) return;
    Log::Info("Win");
    Owner().In().Get<IIngameSoundManager>().SetState(GameState::End);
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
    if (_skipButton) _skipButton->Owner().SetActive(state);
    if (_objTapToSkip) _objTapToSkip->SetActive(state);
}

// How well the player knows the game: skipping is offered to those who have seen the feast. Where there are no tutorial
// levels, the first regular ones count.
int WinSequencePlayer::FinishedLessons() const
{
    return _services->Wallet[_services->Levels.TutorialLevelCount > 0 ? "TutorialLevel" : "Level"];
}

DifficultyPrize WinSequencePlayer::Prize() const { return _levels->GetDifficultyPrize(_levelData->Difficulty); }

// ---- the record ----

WinFacts WinSequencePlayer::FindFacts(DifficultyPrize prize)
{
    const Scope& game = Owner().In();
    const CurrentLevel& level = _services->Level;
    const int tutorials = _levels->TutorialLevelCount();
    WinFacts facts;
    facts.Level = level.TutorialLevel < tutorials          ? WinFacts::Kind::Tutorial
                  : _services->IsRegularLevel(level.Level) ? WinFacts::Kind::Regular
                                                           : WinFacts::Kind::Stage;
    facts.LevelNo = level.Level;
    facts.IsFirstRegular = level.Level == 0 && level.TutorialLevel == tutorials;
    facts.Prize = prize;
    facts.PrizeFactor = _services->Wallet.IsCurrencyInfinite("InfiniteX2", _services->Now()) ? 2 : 1;
    if (auto* tournament = game.Find<LevelTournamentDef>()) facts.TournamentUnlock = tournament->UnlockLevel();
    if (auto* pass = game.Find<ZestlePassDef>()) facts.PassUnlock = pass->UnlockLevel;
    facts.MergeItemKey = level.MergeItemKey;
    auto* madness = game.Find<IMadnessLogic>();
    auto* made = game.Find<IViewProgressionData>();
    if (madness && made && level.Level >= IMadnessLogic::UnlockLevel)
    {
        if (madness->IsPropellerMadnessActive()) facts.Propellers = made->PieceMadeCount("Propeller");
        if (madness->IsBookOfTreasureActive()) facts.Greens = made->PieceMadeCount("Green");
    }
    if (facts.Level != WinFacts::Kind::Tutorial && _services->Streak.IncrementIndex())
        facts.Streak = _services->Streak.Index();
    return facts;
}

Task<> WinSequencePlayer::SendPreWinRequest(DifficultyPrize prize)
{
    Log::Info("SendWin");
    if (std::exchange(_hasHandledWin, true)) co_return;
    HudServices& game = *_services;
    const int level = game.Level.Level;
    game.Results.HasMergePrize = false;
    game.Preferences.SetInt("LastLevelLostCount", 0);

    const WinFacts facts = FindFacts(prize);
    const std::vector<BankItem> items = RecordOfWin(facts, game.Wallet);
    const BankMeta meta{{"reason", "level_win"}, {"level", std::to_string(level)}};
    auto* areas = Owner().In().Find<IAreaLogic>();
    if (facts.Level == WinFacts::Kind::Regular && areas) game.Results.HasMergePrize = areas->HasMergePrizeAt(level);
    co_await _records->AddRecord({items, meta});

    FillHeart(meta);
    game.Results.HasResult = game.Results.Win = true;
    game.Results.Results = items;
    game.Results.X2 = facts.PrizeFactor > 1;
    if (facts.Level != WinFacts::Kind::Tutorial)
    {
        game.Storage.Set(game.Streak, true).Forget();
        if (game.Gift.IncrementIndex(level)) game.Storage.Set(game.Gift, true).Forget();
    }
    if (level + 1 >= facts.TournamentUnlock) JoinTournament();
}

// Winning gives back the heart that the level took.
void WinSequencePlayer::FillHeart(BankMeta meta)
{
    auto heart = _services->Bank.Currencies.find("Heart");
    if (heart == _services->Bank.Currencies.end()) return;
    if (GetHeart(_services->Wallet) >= BankUtility::GetMaxCapacity(heart->second, _services->Wallet, _services->Now()))
        return;
    _services->BankApi.CurrenciesSource({{"Heart", 1}, std::move(meta)}).Forget();
}

void WinSequencePlayer::JoinTournament()
{
    auto* profile = Owner().In().Find<MyProfile>();
    auto* time = Owner().In().Find<TournamentTime>();
    auto* sync = Owner().In().Find<IStorageSync>();
    if (!profile || !profile->Profile() || !time || !sync || profile->Profile()->FindMetaData("Level_Tournament_Id"))
        return;
    profile->Profile()->AddMetaData("Level_Tournament_Id", "DummyId");
    profile->Profile()->AddMetaData("Level_Tournament_EndTs", time->GetEndTs(_services->Now()));
    _services->Preferences.SetString("Level_Tournament_Id", "DummyId");
    _services->Preferences.Save();
    sync->Save(*profile).Forget();
}

// ---- the feast ----

Task<> WinSequencePlayer::PlayWin(int remainingMove)
{
    if (_listening.IsCancelled()) co_return;
    _listening.Cancel();
    HudServices& game = *_services;
    const CurrentLevel& level = game.Level;
    if (FinishedLessons() >= 2 && _skipButton && !_skipShowed && !_skip) _skipButton->Owner().SetActive(true);
    if (game.Analytics)
        game.Analytics->SendLevelFinish(
            std::string(EnumNames<LevelType>[size_t(level.LevelType)]), level.AnalyticLevelId, level.StartTime);
    if (auto* record = Owner().In().Find<IViewProgressionData>())
        record->OnLevelEnded(LevelCompletionState::Won, remainingMove, {});
    game.Animate(CharacterAnimation::SupperHappy);
    Owner().In().Get<GameMusic>().Stop();
    co_await Praise();

    if (_objTapToSkip && _skipButton && _skipButton->IsActive()) _objTapToSkip->SetActive(true);
    const int initialCoins = Prize().Coin;
    _menu->ShowCoinTarget(initialCoins);
    int coins = 0;
    try
    {
        coins = co_await ConvertMoves(remainingMove);
    }
    catch (const Cancelled&)
    {
        throw;
    }
    catch (...)  // the player still gets on
    {
        Log::Exception(std::current_exception(), "celebrating a win");
    }
    ShowSkipButton(false);
    Owner().In().Get<Topic<Core::NeedTargetSet>>().Publish({Core::PieceId::Coin, coins + initialCoins});
    co_await AddCoinToWin(coins);
    Owner().In().Get<WinDialog::Factory>().Create().Forget();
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

Task<int> WinSequencePlayer::ConvertMoves(int remainingMove)
{
    // The trails to the new boosters begin at the number of moves, which stands on the screen and not in the world.
    auto* marker = Owner().In().Get<SceneTree>().First<ParticleStartPos>();
    Camera* camera = Owner().In().Get<Screen>().Main();
    if (marker && camera) marker->Owner().SetPosition(camera->ToWorld(_menu->PlaceOfMoves()));

    if (!_skip) _services->Animate(CharacterAnimation::ConsumeMove);
    std::vector<Task<>> conversions;
    for (int i = 0; i < remainingMove; ++i)
    {
        conversions.push_back(_gridView->ConsumeRemainingMoves(_skip));
        if (!_skip) co_await DelayIfAny(_delayBetweenParticles, Life());
    }
    co_await All(std::move(conversions));
    if (!_skip) _services->Animate(CharacterAnimation::LaunchBooster);
    if (_services->Level.Level == 0 && FinishedLessons() == 1) SkipFirstLevel().Forget();

    std::shared_ptr<Core::GameWinChange> win = co_await _gridView->LaunchRemainingBoosters(_skip);
    int coins = std::max(0, _goals->GetRemainingGoal(Core::PieceId::Coin)) + win->CoinsCollected;
    auto factor = _services->Bank.Currencies.find("BetaFactor");
    co_return factor == _services->Bank.Currencies.end() ? coins : coins * factor->second.BaseValue;
}

Task<> WinSequencePlayer::SkipFirstLevel()
{
    co_await Delay(2, Life());
    if (!_skipShowed && !_skip && _menu) ShowSkipButton(true);
}

// The record may still be on its way; the coins belong to this level's results all the same.
Task<> WinSequencePlayer::AddCoinToWin(int coins)
{
    co_await _preWin.Ended();
    auto& won = _services->Results.Results;
    if (auto item = std::ranges::find_if(won, IsCoin); item != won.end()) item->Value += coins;
    _services->BankApi.Source({{"Coin", coins}, {{"reason", "level_win"}}}).Forget();
    Owner().In().Get<Topic<NeedUserUpdate>>().Publish();
    Owner().In().Get<Topic<NeedTeamUpdate>>().Publish();
}

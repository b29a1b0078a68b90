#include "Gameplay/UI/LevelEnd/WinRecorder.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Level/LevelResults.h"
#include "Common/Shop/Coins/PowerUpsSettings.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/UI/LevelEnd/TournamentEntry.h"

void WinRecorder::RecordWin(DifficultyPrize prize, int finalCoins)
{
    Log::Info("SendWin");
    if (_recording) return;
    WinFacts facts = _facts->Find(prize);
    if (facts.Level != WinFacts::Kind::Tutorial && _streak->IncrementIndex()) facts.Streak = _streak->Index();
    _recording = SendPreWinRequest(std::move(facts), finalCoins);
}

// All changes are begun in one frame and so kept together, also while an online build waits for the server's answer.
Task<> WinRecorder::SendPreWinRequest(WinFacts facts, int finalCoins)
{
    _preferences->SetInt(ProgressionDataManager::LossesInARowKey, 0);
    _results->HasMergePrize = facts.UnlocksMergePrize;
    const std::vector<BankItem> items = RecordOfWin(facts, *_wallet);
    BankMeta meta{{BankReasonKey, "level_win"}, {"level", std::to_string(facts.LevelNo)}};
    if (facts.Level == WinFacts::Kind::Tutorial) meta.emplace("tutorial_level", std::to_string(facts.TutorialLevel));
    const Task<Response> recording = _records->AddRecord({items, meta});
    _bankApi->Source({{BankId::Coin, finalCoins}, ReasonMeta("level_win")}).Forget();
    FillHeart(meta);
    if (facts.Level == WinFacts::Kind::Regular)
        _preferences->SetInt(PowerUpsSettings::ReachedLevelKey, facts.LevelNo + 1);
    if (facts.Level != WinFacts::Kind::Tutorial)
    {
        _storage->Set(*_streak, true).Forget();
        const int giftStep = _gift->Index();  // 0 while a level is played with gifts, also with those of the last step
        _gift->IncrementIndex(facts.LevelNo);
        if (_gift->Index() != giftStep) _storage->Set(*_gift, true).Forget();
    }
    if (facts.LevelNo + 1 >= facts.TournamentUnlock) _tournament->Mark();

    co_await recording;
    _results->HasResult = _results->Win = true;
    _results->Results = items;
    auto& won = _results->Results;
    if (auto item = std::ranges::find_if(won, IsCoin); item != won.end()) item->Value += finalCoins;
    else if (finalCoins > 0) won.push_back({BankId::Coin, finalCoins});
    _results->X2 = facts.PrizeFactor > 1;
}

// Winning gives back the heart that the level took.
void WinRecorder::FillHeart(BankMeta meta)
{
    auto heart = _bankDef->Currencies.find(BankId::Heart);
    if (heart == _bankDef->Currencies.end()) return;
    if (GetHeart(*_wallet) >= BankUtility::GetMaxCapacity(heart->second, *_wallet, _time->UtcNowOffset())) return;
    _bankApi->CurrenciesSource({{BankId::Heart, 1}, std::move(meta)}).Forget();
}

Task<> WinRecorder::FinishWin()
{
    if (_recording) co_await _recording->Ended();
    _needUser->Publish();
    _needTeam->Publish();
    _needEvents->Publish();  // in an online build only the server has counted the tokens of this win
}

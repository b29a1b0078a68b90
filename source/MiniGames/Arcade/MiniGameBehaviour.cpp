#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Engine/Data/EnumTable.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Time/IOnlineTime.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"

const NameTable& NamesOf(MiniGameType) { return EnumTable<MiniGameType>(); }

void MiniGameBehaviour::Fields(FieldList& f) { f.FIELDS(GameType, SpecialBankId, LostDescription); }

void MiniGameBehaviour::Retry()
{
    _progression->SendMiniGameData(AnalyticsData).Forget();
    Record = SpecialCollectable = 0;
    _hasEarnedPrize = _hasEnded = false;
}

Task<> MiniGameBehaviour::PlayLost()
{
    if (std::exchange(_hasEnded, true) || _visit->IsLeaving()) co_return;
    Ref<MiniGameReplayDialog> dialog = co_await _replayDialog->Create();
    dialog->SetReplayData([game = Ref<MiniGameBehaviour>(*this)] { game->Retry(); }, LostDescription, GetThumbnail());
}

Task<> MiniGameBehaviour::PlayTryAgain()
{
    if (std::exchange(_hasEnded, true) || _visit->IsLeaving()) co_return;
    EarnPrize();
    co_await _tryAgainDialog->Create({_prizes});
}

void MiniGameBehaviour::EarnPrize()
{
    if (_visit->IsLeaving() || std::exchange(_hasEarnedPrize, true)) return;
    SetPrize();
    _visit->EndPaidRun();
    _bankApi->Source({_prizes, ReasonMeta("claim_mini_game_prize")}).Forget();
    _progression->SendMiniGameData(AnalyticsData).Forget();
    _collection->SetWin();
}

void MiniGameBehaviour::SetPrize()
{
    _prizes = _miniGameData->Prize;
    auto& reported = AnalyticsData.Reward.emplace();
    if (GameType == MiniGameType::Endless)
        for (BankItem& prize : _prizes)
        {
            prize.Value = std::max(0, Record);
            reported.push_back({prize.Id, prize.Value});
        }
    if (!SpecialBankId.empty() && SpecialCollectable > 0)
    {
        _prizes.push_back({SpecialBankId, SpecialCollectable});
        reported.push_back({SpecialBankId, SpecialCollectable});
    }
}

void MiniGameBehaviour::StartReport()
{
    _startTime = _onlineTime->UtcNowOffset();
    AnalyticsData.SetStartTime(_onlineTime->Now());
}

void MiniGameBehaviour::EndReport() { AnalyticsData.Duration = int(_onlineTime->UtcNowOffset() - _startTime); }

#include "MiniGames/Arcade/MiniGamesCollection.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Engine/Base/Log.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/IRemoteTexts.h"

Task<> MiniGamesCollection::GetConfigs()
{
    co_await Delay(1.5, Life());
    const std::optional<std::string> text = co_await _configs->GetConfig("MiniGamesCollection");
    try
    {
        if (text && !text->empty()) FromJson(_offers, *text);
    }
    catch (const BadData& error)
    {
        Log::Warning("The operators' offers of mini-games cannot be read: {0}", error.what());
    }
}

MiniGameRef MiniGamesCollection::CheckLevel(int level)
{
    constexpr int MostSkips = 3;
    if (level < (*_wallet)[BankId::MiniGameLevel]) return nullptr;
    CurrentData = OfferAt(level);
    if (!CurrentData || _skipCount[CurrentData->Game] > MostSkips) return nullptr;
    return _current = _catalogue->MiniGamesData.Or(CurrentData->Game, nullptr);
}

MiniGameRef MiniGamesCollection::GetGame()
{
    if (const auto offer = _current ? std::nullopt : OfferAt((*_wallet)[BankId::Level]))
        _current = _catalogue->MiniGamesData.Or(offer->Game, nullptr);
    if (!_current) Log::Error("It Shouldnt Happend");
    return _current;
}

void MiniGamesCollection::SkipMiniGame()
{
    const std::optional<MiniGameLevelData> skipped = CurrentData;
    UpdateUserWallet("Skip");
    if (!skipped) return;
    ++_skipCount[skipped->Game];
    MiniGameAnalyticsData report;
    report.GameName = NameOf(skipped->Game);
    report.EndingState = "Skipped";
    _progression->SendMiniGameData(std::move(report)).Forget();
}

void MiniGamesCollection::SetWin()
{
    if (CurrentData) _skipCount.erase(CurrentData->Game);
    UpdateUserWallet("Win");
}

std::optional<MiniGameLevelData> MiniGamesCollection::OfferAt(int level) const
{
    auto offer = std::ranges::find(_offers, level, &MiniGameLevelData::Level);
    return offer == _offers.end() ? std::nullopt : std::optional(*offer);
}

void MiniGamesCollection::UpdateUserWallet(const char* reason)
{
    const int next = (*_wallet)[BankId::MiniGameLevel], behind = std::max(0, (*_wallet)[BankId::Level] - next + 1);
    BankItemsDTO missing({BankId::MiniGameLevel, behind});
    _bankApi->Source(missing.WithReason(reason).OnlyWhile(BankId::MiniGameLevel, next)).Forget();
}

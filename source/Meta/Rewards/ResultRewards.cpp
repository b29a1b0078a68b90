#include "Meta/Rewards/ResultRewards.h"

#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/MiniGameResults.h"
#include "Common/Progress/MadnessLogic.h"
#include "Engine/Base/Log.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Tasks/Groups.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Rewards/FlightTargets.h"
#include "Meta/Rewards/GameRewardAnimations.h"

// Of several entries with one id only the first counts.
static std::optional<int> ResultOf(const LevelResults& results, std::string_view id)
{
    for (const BankItem& item : results.Results)
        if (item.Id == id) return item.Value;
    return std::nullopt;
}

void ResultRewards::PreparePrize()
{
    if (!HasWon()) return;

    if (const auto stars = ResultOf(*_levelResults, BankId::CurrentStar))
    {
        if (IsStarChestActive()) _targets->Start(BankId::CurrentStar, *stars);
        if (_menuState->IsZestlePassActive) _targets->Start(BankId::Key, *stars);
    }
    auto holdBack = [this](const char* id) {
        if (const auto amount = ResultOf(*_levelResults, id)) _targets->Start(id, *amount);
    };
    for (const char* id : {BankId::PropellerCol, BankId::GreenCol, BankId::Coin}) holdBack(id);
    for (const char* id : BankId::MergeCurrencies) holdBack(id);
    if (_levelResults->HasMergePrize) _targets->Start(BankId::MergeBox, 1);
}

Task<> ResultRewards::ExecuteTask()
{
    // The level's counters are held back already, so its flights must end whatever becomes of the mini-game's.
    const Task<> miniGame = _miniGameResults->HasResult ? ShowMiniGameResults(Life()) : Task<>();
    co_await miniGame.Ended();
    if (HasWon()) co_await ShowLevelResults(Life());
    co_await miniGame;
}

Task<> ResultRewards::ShowMiniGameResults(CancelToken ct)
{
    const Task<> flights = FlyMiniGamePrizes(ct);
    co_await flights.Ended();

    _miniGameResults->Clear();
    _targets->End(BankId::Coin).Forget();
    co_await EndMadnessFlights();
    co_await flights;
}

Task<> ResultRewards::FlyMiniGamePrizes(CancelToken ct)
{
    const std::vector<BankItem> prizes = _miniGameResults->Results;
    for (const BankItem& prize : prizes)
    {
        ct.ThrowIfCancelled();
        if (prize.Value <= 0) continue;  // of a run without a point
        if (IsCoin(prize)) co_await _animations->SpawnCoins(prize.Value, ct);
        else co_await _animations->SpawnRewardItem(prize.Id, 1, prize.Value, 1, ct);
    }
}

Task<> ResultRewards::ShowLevelResults(CancelToken ct)
{
    const bool hasMergePrize = _levelResults->HasMergePrize;
    const Task<> flights = FlyLevelPrizes(ct);
    co_await flights.Ended();

    for (const char* id : {BankId::Coin, BankId::CurrentStar}) _targets->End(id).Forget();
    for (const char* id : BankId::MergeCurrencies) _targets->End(id).Forget();
    _targets->End(BankId::Key).Forget();
    if (hasMergePrize) _targets->End(BankId::MergeBox).Forget();
    co_await EndMadnessFlights();
    co_await flights;
}

Task<> ResultRewards::FlyLevelPrizes(CancelToken ct)
{
    ct.ThrowIfCancelled();
    const LevelResults results = *_levelResults;
    const int factor = results.X2 ? 2 : 1;

    if (const auto coins = ResultOf(results, BankId::Coin)) co_await _animations->SpawnCoins(*coins, ct);
    if (const auto stars = ResultOf(results, BankId::CurrentStar)) co_await FlyStars(*stars, factor, ct);
    if (const auto crowns = ResultOf(results, BankId::Crown);
        crowns && (*_wallet)[BankId::Level] >= _levelsData->LevelCount())
        co_await _animations->SpawnRewardItem(BankId::Crown, *crowns, 0, 1, ct);
    for (const char* id : BankId::MergeCurrencies)
        if (const auto eggs = ResultOf(results, id)) co_await _animations->SpawnRewardItem(id, *eggs, 0, 1, ct);
    if (results.HasMergePrize)
    {
        co_await _animations->SpawnRewardItem(BankId::MergeBox, 1, 0, 1, ct);
        _targets->End(BankId::MergeBox).Forget();
    }
    if (const auto propellers = ResultOf(results, BankId::PropellerCol))
        co_await _animations->SpawnRewardItem("PropellerMadness", 1, *propellers, factor, ct);
    if (const auto greens = ResultOf(results, BankId::GreenCol))
        co_await _animations->SpawnRewardItem("BookOfTreasure", 1, *greens, factor, ct);
}

// The stars fill the chest, then count for every competition that runs.
Task<> ResultRewards::FlyStars(int stars, int factor, CancelToken ct)
{
    if (IsStarChestActive()) co_await _animations->SpawnStars(stars, ct);

    const std::pair<std::string, bool> competitions[] = {
        {BankId::Star, (*_wallet)[BankId::Level] >= _tournamentDef->UnlockLevel()},
        {"Book", _menuState->IsInTeamTournamentActive},
        {"Pot", _menuState->IsTeamsTournamentActive},
        {BankId::Key, _menuState->IsZestlePassActive},
    };
    std::vector<Task<>> flights;
    for (const auto& [name, isRunning] : competitions)
    {
        if (!isRunning) continue;
        flights.push_back(name == BankId::Key ? FlyKeys(stars, factor, ct)
                                              : _animations->SpawnRewardItem(name, stars, stars, factor, ct));
        co_await Delay(0.2, Life());
    }
    Log::Info("StarCount: {0}", stars);
    co_await All(std::move(flights));
}

Task<> ResultRewards::FlyKeys(int keys, int factor, CancelToken ct)
{
    co_await _animations->SpawnRewardItem(BankId::Key, keys, keys, factor, ct);
    _targets->End(BankId::Key).Forget();
}

// One panel counts both tokens: the second end must find it at rest.
Task<> ResultRewards::EndMadnessFlights()
{
    co_await _targets->End(BankId::PropellerCol);
    co_await _targets->End(BankId::GreenCol);
}

bool ResultRewards::HasWon() const { return _levelResults->HasResult && _levelResults->Win; }

bool ResultRewards::IsStarChestActive() const
{
    return !MadnessLogic::HasReplacedStarChest((*_wallet)[BankId::Level], *_preferences);
}

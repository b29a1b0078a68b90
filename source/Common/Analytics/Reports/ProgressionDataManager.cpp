#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Analytics/Reports/ReportClient.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Progress/MadnessLogic.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/Device.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/AddCapped.h"
#include "Framework/Utility/PlayerPrefsPro.h"

ProgressionDataManager::ProgressionDataManager() { purchaseData.Build = _device->Version(); }

// ---- the record of a level ----

void ProgressionDataManager::OnLevelStarted(const std::string& levelId, const std::string& levelName)
{
    purchaseData.PurchasePath = "Level>";
    _historySent = false;
    _isCollecting = true;
    _pieceMadeCount.clear();
    _startTime = _onlineTime->UtcNowOffset();

    ProgressionData& data = _data.emplace();
    data.level_index = _currentLevel->AnalyticLevelId;
    data.level_type = _currentLevel->TypeName();
    data.user_id = UserId();
    if (const UserProfile* profile = _profile->Profile()) data.user_name = profile->Username;
    data.SetStartTime(_onlineTime->Now());
    data.level = levelName;
    data.level_id = levelId;
    data.build = _device->Version();
    data.package_name = _device->Package();
    data.store_name = NameOf(_customBuildData->StoreName);
    data.butler = _currentLevel->ButlerIndex;
    data.ProgressionID = NewGuid();
}

void ProgressionDataManager::BoostersOnStart(const std::vector<std::string>& boosters)
{
    if (_data) _data->booster = boosters;
}

void ProgressionDataManager::OnExtraMovesBuyed()
{
    if (_data) ++_data->extra_moves;
}

void ProgressionDataManager::OnPowerUpUsed(Core::PowerUpType powerUp)
{
    if (!_data) return;
    _data->explode_cell += powerUp == Core::PowerUpType::ExplodeCell;
    _data->column += powerUp == Core::PowerUpType::Column;
    _data->row += powerUp == Core::PowerUpType::Row;
    _data->shuffle += powerUp == Core::PowerUpType::Shuffle;
}

void ProgressionDataManager::OnPowerUpBuyed(std::string_view bankId)
{
    if (!_data) return;
    PowerUpBuyed& bought = _data->power_up_buyed;
    bought.explode_cell += bankId == "ExplodeCellPowerUp";
    bought.column += bankId == "ColumnPowerUp";
    bought.row += bankId == "RowPowerUp";
    bought.shuffle += bankId == "ShufflePowerUp";
}

bool ProgressionDataManager::OnBoosterCreated(const std::string& booster, int count)
{
    AddPieceCreated(booster, count);
    return _isCollecting && booster == "Propeller" && _madnessLogic->IsPropellerMadnessActive();
}

bool ProgressionDataManager::OnPieceDestroyed(const std::string& piece, int count)
{
    if (piece != "Green" || !_madnessLogic->IsBookOfTreasureActive()) return false;
    AddPieceCreated(piece, count);
    return _isCollecting;
}

void ProgressionDataManager::AddPieceCreated(const std::string& id, int count)
{
    _pieceMadeCount.insert_or_assign(id, PieceMadeCount(id) + count);
}

void ProgressionDataManager::OnLevelEnded(
    LevelCompletionState finish, int unusedMoves, const std::vector<Core::PieceMadeCount>& remainingGoals)
{
    if (!_data || _data->is_finished) return;  // whoever quits after the end has not left the level
    if (finish != LevelCompletionState::Won)
    {
        _preferences->SetInt(LossesInARowKey, AddCapped(_preferences->GetInt(LossesInARowKey), 1));
        _data->remaining_goals = ToJson(remainingGoals);
    }
    _data->is_finished = std::string(EnumNames<LevelCompletionState>[size_t(finish)]);
    _data->duration = int(_onlineTime->UtcNowOffset() - _startTime);
    _data->unused_moves = unusedMoves;
    _data->piece_made_count.emplace();
    for (const auto& [id, count] : _pieceMadeCount) _data->piece_made_count->push_back({id, count});
    _client->Enqueue(ReportClient::Queue::Progression, ToJson(*_data));
    _data->ProgressionID = "";  // what is bought from now on belongs to no level
}

// ---- other reports ----

void ProgressionDataManager::SendHistory(
    int seed, const std::string& levelName, const std::string& levelUniqueId, int revision, int moveNumber)
{
    if (std::exchange(_historySent, true)) return;
    const ServerReport report{.AppVersion = _device->Version(),
        .UserId = UserId(),
        .GameCommit = _commit->Commit(),
        .Seed = seed,
        .LevelUniqueId = levelUniqueId,
        .LevelName = levelName,
        .Revision = revision,
        .MoveNumber = moveNumber,
        .AnalyticLevelId = _currentLevel->AnalyticLevelId,
        .ButlerIndex = _currentLevel->ButlerIndex,
        .BuildNumber = _customBuildData->BuildNumber,
        .StoreName = NameOf(_customBuildData->StoreName),
        .ProgressionID = _data ? _data->ProgressionID : std::nullopt};
    _client->Enqueue(ReportClient::Queue::History, ToJson(report));
}

Task<> ProgressionDataManager::SendMiniGameData(MiniGameAnalyticsData report)
{
    co_await WaitWhile([this] { return _profile->State != OnlineObjectState::Loaded; }, Life());
    report.UserId = UserId();
    report.UserLevel = _profile->GetLevel();
    report.Build = _device->Version();
    _client->Enqueue(ReportClient::Queue::MiniGame, ToJson(report));
}

void ProgressionDataManager::SendPurchase()
{
    purchaseData.ProgressionID = _data ? _data->ProgressionID : "";
    purchaseData.LevelID = _currentLevel->AnalyticLevelId;
    if (!LevelName.empty()) purchaseData.LevelName = LevelName;
    purchaseData.UserID = UserId();
    _client->Enqueue(ReportClient::Queue::Purchase, ToJson(purchaseData));
}

Task<> ProgressionDataManager::SendReport(std::string json)
{
    const WebAnswer answer = co_await _client->Post("/sendReport", std::move(json), Life());
    if (!answer.Ok()) Log::Warning("The report was not taken: status {0} {1}", answer.Status, answer.Fault);
}

Task<bool> ProgressionDataManager::SendContactUsDataHandler(ContactUsData data, CancelToken token)
{
    if (!_client->IsOnline()) co_return false;
    Task<WebAnswer> posting = _client->Post("/sendContactUs", ToJson(data), std::move(token));
    if (co_await posting.Ended() != TaskStatus::Succeeded) co_return false;
    co_return (co_await posting).Ok();
}

ReportText ProgressionDataManager::UserId() const
{
    const UserProfile* profile = _profile->Profile();
    return profile ? ReportText(profile->Id) : std::nullopt;
}

#pragma once
#include "Board/Level/IProgressionData.h"
#include "Board/Level/IViewProgressionData.h"
#include "Common/Analytics/Reports/ReportRecords.h"
#include "Common/Shell/CustomBuildData.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"

class Device;
class MadnessLogic;
class MyProfile;
class PlayerPrefsPro;
class ReportClient;
struct CurrentLevel;
struct IOnlineTime;

// Keeps the record of the level that is played, and hands it and the other reports to the report server's client.
class ProgressionDataManager : public Object, public Core::IProgressionData, public IViewProgressionData
{
public:
    static constexpr const char* LossesInARowKey = "LastLevelLostCount";  // a preference

    ProgressionDataManager();

    PurchaseData purchaseData;  // whoever opens the shop sets its path; the shop sets the item

    // Called by the level. Before the first level has started these calls change nothing.
    void OnLevelStarted(const std::string& levelId, const std::string& levelName) override;
    void BoostersOnStart(const std::vector<std::string>& boosters) override;
    void OnExtraMovesBuyed() override;
    void OnPowerUpUsed(Core::PowerUpType powerUp) override;
    void OnPowerUpBuyed(std::string_view bankId);
    bool OnBoosterCreated(const std::string& booster, int count) override;
    bool OnPieceDestroyed(const std::string& piece, int count) override;
    void OnWinRecorded() { _isCollecting = false; }  // what goes from now on brings the events nothing
    void OnLevelEnded(
        LevelCompletionState finish, int unusedMoves, const std::vector<Core::PieceMadeCount>& remainingGoals) override;
    void SendHistory(int seed, const std::string& levelName, const std::string& levelUniqueId, int revision,
        int moveNumber) override;  // once a level

    int PieceMadeCount(const std::string& name) const override { return _pieceMadeCount.Or(name, 0); }

    Task<> SendMiniGameData(MiniGameAnalyticsData report);
    void SendPurchase();
    Task<> SendReport(std::string json);  // one try; a failure is only logged
    Task<bool> SendContactUsDataHandler(ContactUsData data, CancelToken token = {});

private:
    void AddPieceCreated(const std::string& id, int count);
    ReportText UserId() const;

    Service<ReportClient> _client;
    Service<MyProfile> _profile;
    Service<const CurrentLevel> _currentLevel;
    Service<const CustomBuildData> _customBuildData;
    Service<MadnessLogic> _madnessLogic;
    Service<const GameCommit> _commit;
    Service<const IOnlineTime> _onlineTime;
    Service<const Device> _device;
    Service<PlayerPrefsPro> _preferences;

    std::optional<ProgressionData> _data;  // of the level that is played, or was last
    OrderedMap<std::string, int> _pieceMadeCount;
    int64_t _startTime = 0;  // Unix seconds
    bool _historySent = false;
    bool _isCollecting = true;
};

#pragma once
#include "Board/Level/GoalTracker.h"
#include "Engine/Base/Clock.h"

class FieldList;
class Files;
class ShopItemDefBase;

// What the report server is sent. Members are written in this order and under these names; an absent one is null.

using Core::PieceMadeCount;
using ReportText = std::optional<std::string>;

struct PowerUpBuyed
{
    int explode_cell = 0, column = 0, row = 0, shuffle = 0;
    void Fields(FieldList& f);
};

// One play of a level.
struct ProgressionData
{
    int level_index = 0, random_seed = 0;
    ReportText level_type, user_id, user_name, timestamp;
    int duration = 0;  // seconds
    ReportText level, level_id, build;
    int unused_moves = 0, extra_moves = 0;
    ReportText is_finished;
    ReportText remaining_goals;                              // JSON inside a text
    int explode_cell = 0, column = 0, row = 0, shuffle = 0;  // power-ups used
    std::optional<std::vector<std::string>> booster;
    PowerUpBuyed power_up_buyed;
    ReportText package_name, store_name;
    std::optional<std::vector<PieceMadeCount>> piece_made_count;
    int butler = 0;
    ReportText ProgressionID;  // also in the reports of stalls and purchases during this play

    void SetStartTime(LocalTime time);
    void Fields(FieldList& f);
};

// The move at which the board's animations stalled.
struct ServerReport
{
    ReportText AppVersion, UserId, GameCommit;
    int Seed = 0;
    ReportText LevelUniqueId, LevelName;
    int Revision = 0, MoveNumber = 0, AnalyticLevelId = 0, ButlerIndex = 0, BuildNumber = 0;
    ReportText StoreName, ProgressionID;

    void Fields(FieldList& f);
};

struct PurchaseData
{
    ReportText UserID;
    ReportText PurchasePath;    // where it began: "MainMenu > OnCoinClicked"
    ReportText PurchaseReason;  // what the player lacked: "Coin"
    ReportText Build, ProgressionID, LevelName, Package, ShopItemType;
    int Price = 0, LevelID = 0;

    void SetPath(std::string path, std::string purchaseReason);
    void SetShopItem(const ShopItemDefBase& item);
    void Fields(FieldList& f);
};

// One play of a mini-game.
struct MiniGameAnalyticsData
{
    ReportText GameName, UserId;
    int UserLevel = 0;
    ReportText Build, StartTime;
    int Duration = 0;  // seconds
    int Attempt = 0, SpecialData = 0;
    std::optional<std::vector<PieceMadeCount>> Reward;
    ReportText EndingState;

    void SetStartTime(LocalTime time);
    void Fields(FieldList& f);
};

struct ContactUsData
{
    ReportText UserId, Email, Subject, Description, RequestTime;

    void SetTime(UtcTime time);
    void Fields(FieldList& f);
};

// The revision of the source that the game was built from. The build writes it into a file beside the program.
class GameCommit
{
public:
    explicit GameCommit(const Files& files);
    const std::string& Commit() const { return _commit; }

private:
    std::string _commit;
};

#include "Common/Analytics/Reports/ReportRecords.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Files.h"
#include "Framework/Store/StoreDef.h"
#include <algorithm>

// "2024-03-05T07:08:09Z". The server expects the letter, whichever clock the time was read from.
static std::string ReportTimeText(Ticks sinceEpoch) { return Clock::ToIso(UtcTime(sinceEpoch)).substr(0, 19) + "Z"; }

void ProgressionData::SetStartTime(LocalTime time) { timestamp = ReportTimeText(time.time_since_epoch()); }
void MiniGameAnalyticsData::SetStartTime(LocalTime time) { StartTime = ReportTimeText(time.time_since_epoch()); }
void ContactUsData::SetTime(UtcTime time) { RequestTime = ReportTimeText(time.time_since_epoch()); }

void PurchaseData::SetPath(std::string path, std::string purchaseReason)
{
    PurchasePath = std::move(path);
    PurchaseReason = std::move(purchaseReason);
}

void PurchaseData::SetShopItem(const ShopItemDefBase& item)
{
    const auto& names = EnumNames<::ShopItemType>;
    ShopItemType = size_t(item.Type) < names.size() ? std::string(names[size_t(item.Type)]) : "";
    Price = item.Price;
    Package = item.Sku;
}

void PowerUpBuyed::Fields(FieldList& f)
{
    f("explode_cell", explode_cell)("column", column)("row", row)("shuffle", shuffle);
}

void ProgressionData::Fields(FieldList& f)
{
    f("level_index", level_index)("random_seed", random_seed)("level_type", level_type)("user_id", user_id);
    f("user_name", user_name)("timestamp", timestamp)("duration", duration)("level", level)("level_id", level_id);
    f("build", build)("unused_moves", unused_moves)("extra_moves", extra_moves)("is_finished", is_finished);
    f("remaining_goals", remaining_goals)("explode_cell", explode_cell)("column", column)("row", row);
    f("shuffle", shuffle)("booster", booster)("power_up_buyed", power_up_buyed)("package_name", package_name);
    f("store_name", store_name)("piece_made_count", piece_made_count)("butler", butler);
    f("ProgressionID", ProgressionID);
}

void ServerReport::Fields(FieldList& f)
{
    f("AppVersion", AppVersion)("UserId", UserId)("GameCommit", GameCommit)("Seed", Seed);
    f("LevelUniqueId", LevelUniqueId)("LevelName", LevelName)("Revision", Revision)("MoveNumber", MoveNumber);
    f("AnalyticLevelId", AnalyticLevelId)("ButlerIndex", ButlerIndex)("BuildNumber", BuildNumber);
    f("StoreName", StoreName)("ProgressionID", ProgressionID);
}

void PurchaseData::Fields(FieldList& f)
{
    f("UserID", UserID)("PurchasePath", PurchasePath)("PurchaseReason", PurchaseReason)("Build", Build);
    f("ProgressionID", ProgressionID)("LevelName", LevelName)("Package", Package)("ShopItemType", ShopItemType);
    f("Price", Price)("LevelID", LevelID);
}

void MiniGameAnalyticsData::Fields(FieldList& f)
{
    f("GameName", GameName)("UserId", UserId)("UserLevel", UserLevel)("Build", Build)("StartTime", StartTime);
    f("Duration", Duration)("Attempt", Attempt)("SpecialData", SpecialData)("Reward", Reward);
    f("EndingState", EndingState);
}

void ContactUsData::Fields(FieldList& f)
{
    f("UserId", UserId)("Email", Email)("Subject", Subject)("Description", Description)("RequestTime", RequestTime);
}

GameCommit::GameCommit(const Files& files)
{
    const Path program = std::filesystem::read_symlink("/proc/self/exe");
    _commit = files.Read(program.parent_path() / "commit").value_or("unknown");
    _commit.resize(std::min(_commit.find('\n'), _commit.size()));
}

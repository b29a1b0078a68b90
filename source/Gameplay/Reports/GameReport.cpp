#include "Gameplay/Reports/GameReport.h"
#include "Framework/Utility/Serialization.h"

void GameReport::Fields(FieldList& f)
{
    f("AppIdentifier", AppIdentifier)("AppVersion", AppVersion)("ReportId", ReportId)("UserId", UserId);
    f("GameCommit", GameCommit)("Seed", Seed)("LevelUniqueId", LevelUniqueId)("Revision", Revision);
    f("IsLogicFault", IsLogicFault)("CompressedHistory", CompressedHistory);
    f("Boosters", Boosters)("SeabirdBoosters", SeabirdBoosters);
}

GameReport GameReport::Deserialize(std::string_view text) { return FromJson<GameReport>(text); }

std::vector<RecordedStep> GameReport::GetHistorySteps() const
{
    return Serialization::Deserialize<std::vector<RecordedStep>>(std::string_view(CompressedHistory), true);
}

#pragma once
#include "Engine/Data/Fields.h"
#include "Gameplay/Reports/RecordedStep.h"

// All that is needed to play a faulty attempt at a level again.
struct GameReport
{
    std::string AppIdentifier, AppVersion, ReportId, UserId, GameCommit;
    int Seed = 0;
    std::string LevelUniqueId;
    int Revision = 0;
    bool IsLogicFault = false;  // else the view went wrong
    std::string CompressedHistory;
    std::vector<std::string> Boosters, SeabirdBoosters;

    static std::string Serialize(const auto& value) { return ToJson(value, WithTypes); }
    static GameReport Deserialize(std::string_view text);
    std::vector<RecordedStep> GetHistorySteps() const;

    void Fields(FieldList& f);
};

#pragma once
#include "Board/Rules/GridController.h"
#include "Engine/Data/Files.h"
#include "Engine/Services/Scope.h"

// When the last move of any level was made, in game seconds. A service of the level scene.
struct HistoryClock
{
    double LastCreatedHistoryInTime = -1;
};

// Remembers the moves of an attempt at a level. At its first fault, of the board's model or of its view, it writes
// them into a report and sends that to the game's makers.
class GameReportSender : public Object
{
public:
    static constexpr const char* Failed = "Failed";

    GameReportSender(Scope& level, int seed);

    void SendToServer(bool logicFault);                                                          // once an attempt
    std::string GetReport(bool logicFault) const;                                                // JSON, or Failed
    Path SaveToFile(const std::string& prefix) const { return Save(GetReport(false), prefix); }  // empty when it failed

private:
    struct Step
    {
        Core::HistoryStep Move;
        float TimeDelay = 0;
        std::vector<Core::PlayStatus> Progress;  // of its last tree when the move came in; the tree has played on since
        void Fields(FieldList& f);
    };
    class TurnedBack;
    void Record(const Core::HistoryStep& move);
    void OnReplay();
    void TellCrashTrack() const;
    Path Save(const std::string& report, const std::string& prefix) const;

    Scope& _level;
    const Core::LevelData& _levelData;
    HistoryClock& _clock;
    int _seed;
    std::vector<Step> _history;
    bool _hasSent = false;
};

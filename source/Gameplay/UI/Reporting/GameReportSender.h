#pragma once
#include "Board/Rules/GridController.h"
#include "Engine/Data/Files.h"
#include "Engine/Services/Scope.h"

// When the last move of any level was made, in game seconds. A service of the level scene.
struct HistoryClock
{
    double LastCreatedHistoryInTime = -1;
};

// Remembers the moves of an attempt at a level up to its first fault, of the board's model or of its view. That is only
// logged: nothing leaves the device, and no report is made until a developer asks for one.
class GameReportSender : public Object
{
public:
    static constexpr const char* Failed = "Failed";

    GameReportSender(Scope& level, int seed);

    std::string GetReport(bool logicFault) const;      // JSON, or Failed
    Path SaveToFile(const std::string& prefix) const;  // in the folder GameLogs; empty when it failed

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
    void SendToServer();  // once an attempt
    void TellCrashTrack() const;

    Scope& _level;
    const Core::LevelData& _levelData;
    HistoryClock& _clock;
    int _seed;
    std::vector<Step> _history;
    bool _hasSent = false;
};

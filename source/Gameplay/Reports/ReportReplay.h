#pragma once
#include "Board/Simulation/SimulatedGame.h"
#include "Gameplay/Reports/GameReport.h"

// Plays the moves of a fault report again, on a board without a view.
class ReportReplay
{
public:
    ReportReplay(const GameReport& report, const Core::LevelData& level, const Core::BoardAssets& assets);

    bool IsOver() const { return _next == _steps.size(); }
    const RecordedStep& NextMove() const { return _steps[_next]; }
    Core::GridResult Play();  // the next move; a result without a Root tells of a move that failed

    // Whether all went as the report has it. Else it was played with other rules, another level or other boosters.
    bool IsAsReported() const { return _isAsReported; }

    Core::SimulatedGame Game;

private:
    void PlaceBoosters();

    const GameReport& _report;
    const Core::LevelData& _level;
    std::vector<RecordedStep> _steps;
    size_t _next = 0;
    std::shared_ptr<Core::Change> _lastTree;
    bool _hasBoosters = false, _isAsReported = true;
};

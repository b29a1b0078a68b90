#include "Gameplay/Reports/ReportReplay.h"
#include "Board/Pieces/StartBoosters.h"
#include "Gameplay/Reports/TreeEquivalency.h"
#include <algorithm>

// Brings a tree as far as the view had come with it when the next move came in. False: it is not the recorded one.
static bool CatchUp(Core::Change& replayed, RecordedChange& recorded)
{
    bool isSame = recorded.IsOfKind(replayed) && replayed.SubChanges().size() == recorded.SubChanges.size();
    replayed.Status = recorded.Status;
    if (auto* fill = Core::As<Core::FillChange>(&replayed))
    {
        for (size_t i = 0; i < std::min(fill->Moves.size(), recorded.Moves.size()); ++i)
            fill->Moves[i].Status = recorded.Moves[i].Status;
        // A report leaves out the falls that had not begun.
        for (size_t i = recorded.Moves.size(); i < fill->Moves.size(); ++i) recorded.Moves.push_back(fill->Moves[i]);
        isSame = isSame && TreeEquivalency::IsEquivalentTo(*fill, recorded);
    }
    for (size_t i = 0; i < std::min(replayed.SubChanges().size(), recorded.SubChanges.size()); ++i)
        isSame = CatchUp(*replayed.SubChanges()[i], recorded.SubChanges[i]) && isSame;
    return isSame;
}

ReportReplay::ReportReplay(const GameReport& report, const Core::LevelData& level, const Core::BoardAssets& assets)
    : Game(level, assets, report.Seed), _report(report), _level(level), _steps(report.GetHistorySteps())
{
    if (!_level.BoosterOnSecondMove) PlaceBoosters();
}

void ReportReplay::PlaceBoosters()
{
    if (std::exchange(_hasBoosters, true)) return;
    Core::AnimRandom random(_report.Seed);
    Game.Model.Controller.AddBooster(Core::ConvertBoosters(_report.Boosters, random), false);
    Game.Model.Controller.AddBooster(Core::ConvertBoosters(_report.SeabirdBoosters, random), true);
}

Core::GridResult ReportReplay::Play()
{
    RecordedStep& step = _steps.at(_next++);
    const bool wasPlaying = step.LastChangeTree && _lastTree;
    if (wasPlaying) _isAsReported = CatchUp(*_lastTree, *step.LastChangeTree) && _isAsReported;

    if (Game.IsEnded() && !Game.IsWon()) Game.Do({.What = Core::Command::Kind::Moves});  // bought, as they played on
    Game.Model.InputLocks.Clear();
    Core::GridController& board = Game.Model.Controller;
    const Core::GridController::PlayingTrees playing(&_lastTree, wasPlaying ? 1 : 0);
    Core::GridResult result = step.From == step.To ? board.Click(step.From, step.PowerUpType, playing)
                                                   : board.Swap(step.From, step.To, playing);
    _lastTree = result.Root;
    if (result.RemainingMoves < _level.MoveCount()) PlaceBoosters();
    return result;
}

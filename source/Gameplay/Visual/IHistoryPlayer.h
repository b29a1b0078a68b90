#pragma once
#include "Board/Changes/Change.h"
#include "Board/Grid/GridSnapshot.h"

// Plays a recorded game: it holds each move back until the board shows what it showed in the recording. The answers
// given here are those for ordinary play, which holds nothing back.
class IHistoryPlayer
{
public:
    virtual ~IHistoryPlayer() = default;
    virtual bool IsHistoryLoaded() const { return false; }
    virtual bool ExpectedPlayingTreeExists() const { return false; }
    virtual bool IsEquivalentToExpectedPlayingTree(const Core::Change* /*playingTree*/) const { return true; }
    virtual void ApplyChangeToExpectedTree() {}
    virtual bool MatchesExpectedFinalGrid(const Core::GridSnapshot& /*finalGrid*/) const { return true; }
    virtual void ModifyTreeToMatchHistoryTree(Core::Change& /*tree*/) {}
};

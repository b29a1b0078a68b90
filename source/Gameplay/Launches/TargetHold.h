#pragma once
#include "Board/Changes/Changes.h"
#include "Gameplay/Visual/GridView.h"
#include "Gameplay/Visual/VisualLockedPieces.h"

// While a launch points at its targets: the player cannot swap them away, and the launch counts as one of its kind.
class TargetHold
{
public:
    TargetHold(VisualLockedPieces* locked, const Core::PiecePointer& booster, int* count = nullptr)
        : _locked(locked), _booster(booster), _count(count)
    {
        if (_count) ++*_count;
    }
    TargetHold(const TargetHold&) = delete;
    ~TargetHold()
    {
        if (_count) --*_count;
        if (_locked) _locked->Unlock(_booster);
    }

    void Lock(Vector2Int cell)
    {
        if (_locked) _locked->Lock(_booster, cell);
    }
    void LockTargets(const GridView& grid, const Core::LaunchChange& launch)
    {
        for (const auto* destroy : launch.GetSubChangesOfType<Core::DestroyChange>(false))
            if (PieceViewHandle piece = grid.GetPiece(destroy->Piece)) Lock(piece->Coord());
    }

private:
    VisualLockedPieces* _locked;
    Core::PiecePointer _booster;
    int* _count;
};

#pragma once
#include "Board/Pieces/PiecePointer.h"
#include <unordered_set>
#include <utility>
#include <vector>

// The cells that running boosters are about to hit: no swap may begin or end there. One flag a cell: the first booster
// that lets go frees it for all.
class VisualLockedPieces
{
public:
    void Lock(const Core::PiecePointer& caller, Vector2Int coord)
    {
        _locked.insert(coord);
        _callers.emplace_back(caller, coord);
    }
    void Unlock(const Core::PiecePointer& caller)
    {
        for (const auto& [by, coord] : _callers)
            if (by == caller) _locked.erase(coord);
        std::erase_if(_callers, [&](const auto& one) { return one.first == caller; });
    }
    bool IsLocked(Vector2Int coord) const { return _locked.contains(coord); }

private:
    std::vector<std::pair<Core::PiecePointer, Vector2Int>> _callers;
    std::unordered_set<Vector2Int> _locked;
};

#pragma once
#include "Board/Changes/Change.h"
#include "Board/Pieces/PieceData.h"
#include "Board/Utility/NumberMap.h"
#include <algorithm>

namespace Core
{
class GridCells;
class LevelData;

// Pieces, and by force cells, that must not be touched for a while.
class LockedPieces
{
public:
    explicit LockedPieces(const LevelData& level, bool locks = true) : _level(level), _locks(locks) {}
    virtual ~LockedPieces() = default;

    int Count() const { return _pieces.Count(); }
    bool HasAny() const { return Count() > 0 || !_coords.empty(); }
    void Lock(PieceInstanceId id)
    {
        if (_locks) _pieces.Add(id.Value);
    }
    void Lock(const PieceData& piece) { Lock(piece.UniqueId); }
    void Lock(const PiecePointer& piece) { Lock(piece.Id); }
    void Lock(Vector2Int coord, bool force);  // does nothing without force
    void LockRange(const auto& pieces)
    {
        for (const auto& piece : pieces) Lock(piece);
    }
    void Unlock(const PieceData& piece)
    {
        Unlock(piece.UniqueId);
        Unlock(piece.Coord);
    }
    void Unlock(PieceInstanceId id) { _pieces.Erase(id.Value); }
    void Unlock(Vector2Int coord);

    bool IsLocked(const PieceData* piece) const
    {
        return piece && (IsLocked(piece->UniqueId) || IsLocked(piece->Coord));
    }
    bool IsLocked(PieceInstanceId id) const { return _pieces.Contains(id.Value); }
    bool IsLocked(Vector2Int coord) const
    {
        return !_coords.empty() && std::find(_coords.begin(), _coords.end(), coord) != _coords.end();
    }

    void Clear();
    void PopulateByTree(std::span<const std::shared_ptr<Change>> lastTrees);  // what they still show, and nothing else

protected:
    virtual void LockPiecesOf(const Change& change);

private:
    void PopulateByTreeInternal(const Change& tree);

    const LevelData& _level;
    const bool _locks;
    NumberMap _pieces;
    std::vector<Vector2Int> _coords;
};

// What the player may not swap or tap while earlier moves still play.
class LockedPiecesInput : public LockedPieces
{
public:
    using LockedPieces::LockedPieces;
    void LockGrid(const GridCells& grid);  // every cell

protected:
    void LockPiecesOf(const Change& change) override;
};

// What the move at hand must not hurt, move or launch again.
class LockedPiecesLogic : public LockedPieces
{
public:
    using LockedPieces::LockedPieces;
};

// For a board that nobody plays: nothing is ever locked.
class LockedPieceInputDummy : public LockedPiecesInput
{
public:
    explicit LockedPieceInputDummy(const LevelData& level) : LockedPiecesInput(level, false) {}
};
class LockedPieceLogicDummy : public LockedPiecesLogic
{
public:
    explicit LockedPieceLogicDummy(const LevelData& level) : LockedPiecesLogic(level, false) {}
};

// What the bombs of one disco bomb have hit already: overlapping ones hit a piece once between them.
class ConversionLockPieceController
{
public:
    void Restart(std::span<PieceData* const> boosters)  // those bombs, which stay where they are meanwhile
    {
        _pieces.Clear();
        _boosters = boosters;
    }
    void Lock(PieceInstanceId id) { _pieces.Add(id.Value); }
    void Unlock(PieceInstanceId id) { _pieces.Erase(id.Value); }
    bool IsLocked(PieceInstanceId id) const { return _pieces.Contains(id.Value); }
    bool IsLocked(const PieceData* piece) const { return piece && IsLocked(piece->UniqueId); }
    bool IsConversionalBooster(PieceInstanceId id) const;

private:
    NumberMap _pieces;
    std::span<PieceData* const> _boosters;
};
}  // namespace Core

#pragma once
#include "Board/Pieces/PieceData.h"
#include <array>

namespace Core
{
class GridCells;

// One place of the board: a piece in each of six slots and any number in the sky over it. A piece that lies in a cell
// has the cell's coordinate, every other one (-1, -1).
class alignas(64) Cell
{
public:
    Cell(Vector2Int coord, bool isNull, bool isDropper, std::pmr::memory_resource* memory)
        : Coord(coord), IsDropper(isDropper), _isNull(isNull || isDropper), _sky(memory)
    {}

    const Vector2Int Coord;
    bool IsDropper;                          // new pieces come in below it
    bool IsNull() const { return _isNull; }  // a hole in the board
    void SetAsNull() { _isNull = true; }

    PieceData* Bottom() const { return CheckAndReturnPiece(PieceLayer::Background); }
    PieceData* Middle() const { return CheckAndReturnPiece(PieceLayer::Middleground); }
    PieceData* Top() const { return CheckAndReturnPiece(PieceLayer::Forground); }
    PieceData* ParentBottom() const { return CheckAndReturnPiece(PieceLayer::ParentBottom); }
    PieceData* ParentMiddle() const { return CheckAndReturnPiece(PieceLayer::ParentMiddle); }
    PieceData* ParentTop() const { return CheckAndReturnPiece(PieceLayer::ParentTop); }
    std::span<PieceData* const> Sky() const { return _sky; }  // oldest first
    PieceData* OnlyMiddle() const  // the piece in the middle when nothing else lies in the cell
    {
        return _filled == 1 << int(PieceLayer::Middleground) ? Middle() : nullptr;
    }

    void AddPiece(PieceData& piece) { AddPiece(piece, piece.Layer); }
    void AddPiece(PieceData& piece, PieceLayer layer)
    {
        if (IsSlot(layer)) AssignPieceData(layer, &piece);
        else AddToSky(piece, layer);
    }
    PieceData* RemovePiece(PieceInstanceId id);
    PieceData* RemovePiece(PieceLayer layer)
    {
        return IsSlot(layer) ? AssignPieceData(layer, nullptr) : RemoveFromSky(layer);
    }
    PieceData* GetPiece(PieceLayer layer) const;
    PieceData* GetPiece(PieceInstanceId id) const;
    PieceData* GetPiece(PieceId target) const;

    bool HasInstanceId(PieceInstanceId id) const;
    bool HasId(PieceId target) const;
    bool HasTargetId(PieceId target) const;
    bool HasBoosterTargetId(PieceId target) const;
    PieceData* TryGetPieceWithTargetID(PieceId target, const GridCells& grid) const;  // what a goal or booster aims at

    // What may happen in the cell
    bool IsBlocked(bool isGridGeneration) const
    {
        if (_isNull) return true;
        const PieceData *top = Top(), *middle = Middle();
        return (top && top->IsBlocker && !isGridGeneration) || (middle && middle->IsBlocker);
    }
    bool IsCovered() const { return Top() && Top()->IsBlocker; }  // what lies in it takes part in no move
    bool IsDropBlocked() const;
    bool HasBlocker() const
    {
        const PieceData* top = Top();
        return top && (top->IsBlocker || top->Type == PieceType::Target);
    }
    bool HasBlocker(PieceId id) const;  // another than of this kind
    bool HasBoosterBlocker() const;
    bool IsMiddleSlotAvailable() const
    {
        if (_isNull) return false;
        const PieceData* top = Top();
        return !(top && top->IsMiddleBlocker) && !Middle();
    }
    bool IsMiddleSlotAvailableBackward() const;
    bool CanMove() const
    {
        if (_isNull) return false;
        const PieceData *top = Top(), *middle = Middle();
        if ((top && top->IsMiddleBlocker) || !middle || !middle->IsMovable) return false;
        return middle->LaunchTimer <= 0 || middle->IsLaunched || !middle->Booster();  // one that waits stays put
    }

    // Every piece: sky, top, middle, bottom, parent bottom, middle and top.
    template <class Visit> void ForEachPiece(Visit&& visit) const
    {
        for (size_t i = 0; i < _sky.size(); ++i) visit(*_sky[i]);
        for (PieceLayer layer : SlotOrder)
            if (PieceData* piece = CheckAndReturnPiece(layer)) visit(*piece);
    }
    PieceData* FirstPiece() const;  // of that order, or null

    std::string ToString() const;
    bool IsEquivalentTo(const Cell& other) const;  // but for instance numbers

private:
    friend class GridSnapshot;
    static constexpr std::array SlotOrder{PieceLayer::Forground, PieceLayer::Middleground, PieceLayer::Background,
        PieceLayer::ParentBottom, PieceLayer::ParentMiddle, PieceLayer::ParentTop};
    static bool IsSlot(PieceLayer layer)
    {
        return layer >= PieceLayer::Background && layer <= PieceLayer::ParentTop && layer != PieceLayer::Sky;
    }

    PieceData*& Slot(PieceLayer layer) const { return _slots[size_t(layer)]; }
    PieceData* CheckAndReturnPiece(PieceLayer layer) const
    {
        PieceData* piece = Slot(layer);
        return !piece || piece->Coord == Coord ? piece : Drop(layer);
    }
    PieceData* Drop(PieceLayer layer) const;  // a piece that was moved behind the cell's back

    PieceData* AssignPieceData(PieceLayer layer, PieceData* piece)  // answers what was there
    {
        PieceData*& slot = Slot(layer);
        PieceData* current = slot;
        if (piece == current) return current;
        if (piece && current) FailToAdd(*piece, *current);
        if (current) current->Coord = {-1, -1};
        else VerifyIfPieceIsFree(*piece);
        slot = piece;
        _filled ^= uint8_t(1 << int(layer));
        if (piece) piece->Coord = Coord;
        return current;
    }
    void VerifyIfPieceIsFree(const PieceData& piece) const
    {
        if (piece.Coord != Vector2Int{-1, -1} && piece.Coord != Coord) FailToTake(piece);
    }
    [[noreturn]] void FailToAdd(const PieceData& piece, const PieceData& current) const;
    [[noreturn]] void FailToTake(const PieceData& piece) const;
    void AddToSky(PieceData& piece, PieceLayer layer);
    PieceData* RemoveFromSky(PieceLayer layer);  // the oldest
    template <class Test> PieceData* Find(Test&& test) const;

    bool _isNull;
    mutable uint8_t _filled = 0;                 // a bit for each layer with a piece
    mutable std::array<PieceData*, 8> _slots{};  // by layer
    std::pmr::vector<PieceData*> _sky;
};
}  // namespace Core

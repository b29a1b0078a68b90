#pragma once
#include "Board/Grid/Cell.h"
#include "Gameplay/Pieces/PieceViewHandle.h"
#include <array>

// The piece views of one place of the board. A view that lies in a cell has the cell's coordinate, every other one
// (-1, -1), and lies in no second cell.
class CellView : public Object
{
public:
    explicit CellView(Vector2Int coord) : Coord(coord) {}
    CellView(const CellView& other);  // the same pieces, with no slot reserved; the views stay with the other

    const Vector2Int Coord;
    bool IsNull = false;  // a hole in the board
    bool IsDropper = false;
    bool StopFill = false;        // closed to the fill; if for several reasons, until the first has passed
    Ref<SceneObject> Background;  // its tile
    void SetFromData(const Core::Cell& cell)
    {
        IsNull = cell.IsNull();
        IsDropper = cell.IsDropper;
    }
    bool IsDropBlocked() const { return IsNull; }

    // Invalid handles where there is none.
    PieceViewHandle Top() const { return GetPieceByLayer(Core::PieceLayer::Forground); }
    PieceViewHandle Middle() const { return GetPieceByLayer(Core::PieceLayer::Middleground); }
    PieceViewHandle Bottom() const { return GetPieceByLayer(Core::PieceLayer::Background); }
    PieceViewHandle ParentTop() const { return GetPieceByLayer(Core::PieceLayer::ParentTop); }
    PieceViewHandle ParentMiddle() const { return GetPieceByLayer(Core::PieceLayer::ParentMiddle); }
    PieceViewHandle ParentBottom() const { return GetPieceByLayer(Core::PieceLayer::ParentBottom); }
    const std::vector<PieceViewHandle>& Sky() const { return _sky; }  // oldest first
    PieceViewHandle GetPieceByLayer(Core::PieceLayer layer) const;    // of the sky, the oldest
    PieceView* GetPieceViewByLayer(Core::PieceLayer layer) const;     // not for the sky

    void AddPiece(const PieceViewHandle& piece, std::optional<Core::PieceLayer> layer = {});  // usually its own layer
    PieceViewHandle RemovePiece(Core::PieceLayer layer);                                      // of the sky, the oldest
    bool RemovePiece(const PieceViewHandle& piece);
    PieceViewHandle RemovePiece(Core::PieceInstanceId id);
    void ClearAllPieces();  // the views keep their coordinates

    // Keeps a slot for a piece that is on its way, until it is released or destroyed. Fails when it is kept already.
    class Reservation
    {
    public:
        Reservation() = default;
        Reservation(Reservation&& o) noexcept : _cell(std::exchange(o._cell, {})), _layer(o._layer), _number(o._number)
        {}
        Reservation& operator=(Reservation&& o) noexcept;
        ~Reservation() { Release(); }
        void Release();
        explicit operator bool() const { return bool(_cell); }

    private:
        friend class CellView;
        Reservation(CellView& cell, Core::PieceLayer layer, uint32_t number)
            : _cell(cell), _layer(layer), _number(number)
        {}
        Ref<CellView> _cell;
        Core::PieceLayer _layer{};
        uint32_t _number = 0;
    };
    [[nodiscard]] Reservation ReserveMiddleSlot() { return Reserve(Core::PieceLayer::Middleground); }
    [[nodiscard]] Reservation ReserveBackgroundSlot() { return Reserve(Core::PieceLayer::Background); }
    bool IsMiddleReserved() const { return _middleReservation != 0; }
    bool IsBackgroundReserved() const { return _backgroundReservation != 0; }
    void ForceClearReservations()
    {
        _middleReservation = _backgroundReservation = 0;
        _line.clear();
    }

    // A place in the line for the middle slot. Pieces that change places take it in the order in which they joined, and
    // whatever else falls comes after them.
    class Turn
    {
    public:
        Turn() = default;
        Turn(Turn&& o) noexcept : _cell(std::exchange(o._cell, {})), _number(o._number) {}
        ~Turn() { Leave(); }
        void Leave();
        bool HasCome() const;

    private:
        friend class CellView;
        Turn(CellView& cell, uint32_t number) : _cell(cell), _number(number) {}
        Ref<CellView> _cell;
        uint32_t _number = 0;
    };
    [[nodiscard]] Turn JoinLine();
    bool IsAwaited() const { return !_line.empty(); }

    // Whether it shows what the model's cell holds; otherwise the first difference.
    bool IsCorrespondingTo(const Core::Cell& cell, const Core::GridCells& grid, std::string& reason) const;
    std::string ToString() const;

    // Pieces whose root covers them have no view of their own kind.
    static bool IsShown(const Core::PieceData& piece, const Core::GridCells& grid);

    // The oldest sky piece, the top, the middle and the bottom one, as far as they are there.
    template <class Visit> void ForEachPiece(Visit&& visit) const
    {
        using enum Core::PieceLayer;
        for (Core::PieceLayer layer : {Sky, Forground, Middleground, Background})
            if (PieceViewHandle piece = GetPieceByLayer(layer)) visit(piece);
    }

private:
    Reservation Reserve(Core::PieceLayer layer);
    uint32_t& ReservationOf(Core::PieceLayer layer)
    {
        return layer == Core::PieceLayer::Middleground ? _middleReservation : _backgroundReservation;
    }
    PieceViewHandle AssignPieceView(Core::PieceLayer layer, PieceView* view);  // answers what was there
    void VerifyIfPieceIsFree(const PieceView& view) const;
    bool IsPieceCorresponding(const PieceView* view, const Core::PieceData* piece, Core::PieceLayer layer,
        const Core::GridCells& grid, std::string& reason) const;

    std::array<Ref<PieceView>, 8> _slots;  // by layer
    std::vector<PieceViewHandle> _sky;
    uint32_t _middleReservation = 0, _backgroundReservation = 0;  // the number of the one that holds; 0: free
    uint32_t _lastReservation = 0, _lastInLine = 0;
    std::vector<uint32_t> _line;
};

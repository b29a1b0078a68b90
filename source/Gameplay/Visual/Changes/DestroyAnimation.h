#pragma once
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/Changes/PieceCounter.h"

// A piece leaves the board, and what it leaves behind appears.
class DestroyAnimation : public AnimationHandlerOf<Core::DestroyChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Destroy; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy) override;

private:
    // A slot that waits for a new piece, and its cell, which the fill leaves alone meanwhile. Given back on every way
    // out.
    class KeptSlot
    {
    public:
        KeptSlot() = default;
        KeptSlot(CellView& cell, Core::PieceLayer layer);
        KeptSlot(KeptSlot&& o) noexcept
            : _reservation(std::move(o._reservation)), _stopped(std::exchange(o._stopped, {}))
        {}
        ~KeptSlot()
        {
            if (_stopped) _stopped->StopFill = false;
        }
        void ReleaseSlot() { _reservation.Release(); }

    private:
        CellView::Reservation _reservation;
        Ref<CellView> _stopped;
    };
    struct Origin  // of what it leaves behind
    {
        Vector3 Place;
        PictureRef Icon;
    };

    Task<> Show(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy, std::shared_ptr<Tasks> beside) const;
    Task<PieceViewHandle> WaitForTurn(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy) const;
    Task<> WaitForCells(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy) const;
    static bool AreCellsFree(const GridView& grid, const Core::DestroyChange& destroy);
    static bool IsCreatedBefore(
        const GridView& grid, const Core::DestroyChange& destroy, const Core::NewPieceData& piece);
    static std::vector<KeptSlot> KeepCells(const GridView& grid, const Core::DestroyChange& destroy);

    bool Take(GridView& grid, const Core::DestroyChange& destroy, const PieceViewHandle& piece) const;
    bool ApplyGoals(const GridView& grid, Core::DestroyChange& destroy, const PieceViewHandle& piece) const;
    Task<Origin> Leave(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy, PieceViewHandle piece) const;
    Task<> LeaveAfterwards(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy, PieceViewHandle piece) const;
    Task<> Create(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy, Core::NewPieceData piece, KeptSlot slot,
        bool isStraight, Origin origin) const;
    void Enter(GridView& grid, Core::DestroyChange& destroy, const Core::NewPieceData& piece,
        const PieceViewHandle& view, bool isStraight) const;

    mutable PieceCounter _counter;
    OptionalService<const VibrationController> _vibration;
};

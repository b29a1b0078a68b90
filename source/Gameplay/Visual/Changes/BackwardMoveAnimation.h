#pragma once
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/Changes/PieceExchange.h"

// Pieces that climb at the end of a turn change places with what lies above them, one pair after the other.
class BackwardMoveAnimation : public AnimationHandlerOf<Core::BackwardMoveChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::BackwardMove; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::BackwardMoveChange> change) override;

private:
    Task<> WaitForFills(GridView& grid, std::shared_ptr<Core::BackwardMoveChange> change) const;
    Task<> Exchange(GridView& grid, std::shared_ptr<Core::BackwardMoveChange> change, Core::SwapData swap,
        PieceExchange::Line line) const;
    float _duration = 0.2f;  // seconds
};

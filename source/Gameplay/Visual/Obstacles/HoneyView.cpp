#include "Gameplay/Visual/Obstacles/HoneyView.h"

void HoneyView::Created()
{
    _pieceView = Owner().FindInParents<PieceView>();
    if (!_pieceView) return;
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) {
        Forget();
        SetHoneyParts();
        PublishHoneyChanged();
    });
    _pieceView->BackToPool.Subscribe(Life(), [this](const PieceReturned&) { PublishHoneyChanged(); });
    if (_pieceStateChangePub)
        _pieceStateChangePub->Subscribe(Life(), [this](const Core::PieceStateChange& change) {
            if (change.PieceId == _pieceView->TargetId() && !_pieceView->UniqueId.IsNone()) SetHoneyParts();
        });
}

void HoneyView::Actions(ActionList& a) { a("PublishHoneyChanged", &HoneyView::PublishHoneyChanged); }

void HoneyView::PublishHoneyChanged()
{
    if (_pieceStateChangePub) TellAll().Forget();
}

// When the frame's changes to the board are over.
Task<> HoneyView::TellAll()
{
    const Core::PieceId kind = _pieceView->TargetId();
    co_await At(Moment::Late);
    _pieceStateChangePub->Publish({kind, false});
}

void HoneyView::SetHoneyParts()
{
    const auto* grid = Owner().In().Find<GridView>();
    SetParts([&](Vector2Int way) { return grid && IsNeighborHoney(*grid, _pieceView->Coord() + way); });
}

bool HoneyView::IsNeighborHoney(const GridView& grid, Vector2Int coord) const
{
    const CellView* cell = grid.GetCell(coord);
    const PieceView* there = cell ? cell->GetPieceViewByLayer(_pieceView->Layer()) : nullptr;
    return there && !there->IsDestroyed && there->TargetId() == _pieceView->TargetId();
}

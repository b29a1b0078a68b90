#include "Gameplay/Visual/Obstacles/RandomPieceIcon.h"
#include "Engine/Data/Assets.h"

void RandomPieceIcon::Created()
{
    _pieceView = Owner().Get<PieceView>();
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { Choose().Forget(); });
}

void RandomPieceIcon::Fields(FieldList& f) { f.FIELDS(_pieceIcon, _sprites); }

// A view learns its cell after it has been spawned.
Task<> RandomPieceIcon::Choose()
{
    co_await At(Moment::Late, Owner().Use());
    const Vector2Int cell = _pieceView->Coord();
    if (_sprites.empty() || cell == PieceView::NoCell) co_return;
    _pieceIcon->Shown = _sprites[size_t(cell.X + cell.Y) % _sprites.size()];
}

#include "Gameplay/Pieces/PieceArea.h"
#include "Engine/Tasks/Loop.h"

void PieceArea::Created()
{
    _pieceView = Owner().FindInParents<PieceView>();
    if (_pieceView) _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { Cover().Forget(); });
}

// The board links the parts after it has made the piece.
Task<> PieceArea::Cover()
{
    CancelToken use = _pieceView->Owner().Use();
    co_await At(Moment::Late, use);
    co_await WaitWhile([this] { return _pieceView && _pieceView->VisualChildrens.empty(); }, use);
    if (!_pieceView) co_return;
    Vector3 own = _pieceView->Owner().Position(), least{1e9f, 1e9f, own.Z}, most{-1e9f, -1e9f, own.Z};
    for (auto& part : _pieceView->VisualChildrens)
    {
        if (!part) continue;
        Vector3 place = part->Owner().Position();
        least = {std::min(least.X, place.X), std::min(least.Y, place.Y), own.Z};
        most = {std::max(most.X, place.X), std::max(most.Y, place.Y), own.Z};
    }
    Vector2 size{most.X - least.X + _cellSize, most.Y - least.Y + _cellSize};
    Vector3 middle{(least.X + most.X) / 2, (least.Y + most.Y) / 2, own.Z};
    if (_middle) _middle->SetPosition(middle);
    for (auto& sprite : _whole)
    {
        if (!sprite) continue;
        sprite->Size = size + _margin;
        sprite->Owner().SetPosition(middle);
    }
    MovePivot(middle);
}

void PieceArea::MovePivot(Vector3 to) const
{
    if (!_pivot) return;
    Vector3 way = to - _pivot->Position();
    _pivot->SetPosition(to);
    for (SceneObject* inside : _pivot->Children()) inside->SetPosition(inside->Position() - way);
}

void PieceArea::Fields(FieldList& f) { f.FIELDS(_whole, _middle, _cellSize, _margin, _pivot); }

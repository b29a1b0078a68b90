#include "Gameplay/Visual/Obstacles/ShelfViewController.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"

void ShelfViewController::Created()
{
    _pieceView = Owner().FindInParents<PieceView>();
    if (!_pieceView) return;
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { Build().Forget(); });
    _pieceView->BackToPool.Subscribe(Life(), [this](const PieceReturned&) { End(); });
}

void ShelfViewController::Fields(FieldList& f) { f.FIELDS(_pieceParticle, _shelfView); }

// The board links the cells after it has made the piece.
Task<> ShelfViewController::Build()
{
    Clear();
    CancelToken use = _pieceView->Owner().Use();
    co_await At(Moment::Late, use);
    co_await WaitWhile([this] { return _pieceView && _pieceView->VisualChildrens.empty(); }, use);
    SceneObject* board = _pieceView->Owner().Parent();
    for (const Ref<PieceView>& cell : _pieceView->VisualChildrens)
    {
        if (!cell) continue;
        auto& view = _shelfView->Copy(Owner().In(), *board).Get<ShelfView>();
        view.Begin(*cell);
        _shelfViews.push_back(view);
    }
    for (const Ref<ShelfView>& view : _shelfViews) view->SetShelfParts(_shelfViews);
}

void ShelfViewController::DestroyShelf(ShelfView& view)
{
    view.Destroyed = true;
    if (_pieceParticle) _pieceParticle->InstantiateEffect(view.Owner().Position());
    view.Leave();
}

// The piece was destroyed, or the board is made anew.
void ShelfViewController::End()
{
    if (!_pieceView->IsDestroyed) return Clear();
    for (const Ref<ShelfView>& view : _shelfViews)
        if (view && !view->Destroyed) DestroyShelf(*view);
    _shelfViews.clear();
}

void ShelfViewController::Clear()
{
    for (const Ref<ShelfView>& view : _shelfViews)
        if (view) view->Owner().Destroy();
    _shelfViews.clear();
}

#include "Gameplay/Visual/Obstacles/PotionSingleView.h"

void PotionSingleView::Created()
{
    _pieceView = Owner().Get<PieceView>();
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { PlaceChildren().Forget(); });
}

// The board links the parts after it has made the tray.
Task<> PotionSingleView::PlaceChildren()
{
    const CancelToken use = Owner().Use();
    co_await At(Moment::Late, use);
    co_await WaitWhile([this] { return _pieceView->VisualChildrens.empty(); }, use);
    const auto& bottles = _pieceView->VisualChildrens;
    for (size_t i = 0; i < std::min(bottles.size(), _childParents.size()); ++i)
    {
        if (!bottles[i]) continue;
        SceneObject& bottle = bottles[i]->Owner();
        const Vector3 mark = _childParents[i]->Position();
        bottle.SetPosition({mark.X, mark.Y, bottle.Position().Z});
        bottle.SetLocalScale(1);
    }
}

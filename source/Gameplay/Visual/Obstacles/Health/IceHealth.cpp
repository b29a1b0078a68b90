#include "Gameplay/Visual/Obstacles/Health/IceHealth.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include <algorithm>

void IceHealth::Created()
{
    ChangableOnHealth::Created();
    _pieceView = Owner().Get<PieceView>();
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { SpawnedAction().Forget(); });
}

void IceHealth::Fields(FieldList& f) { f.FIELDS(_iceSkeletonAnimation, _animParent, _iceAnimsData); }

void IceHealth::PlayAnimation(int health, double speed)
{
    if (_iceAnimsData.empty()) return;
    const int entry = std::clamp(health, 0, int(_iceAnimsData.size()) - 1);
    _iceSkeletonAnimation->SetSpeed(speed);
    _iceSkeletonAnimation->Play(_iceAnimsData[size_t(entry)].IdleAnim, false);
}

// The board gives the block its health and its cells after it has made the view.
Task<> IceHealth::SpawnedAction()
{
    constexpr double AtOnce = 10;  // times the usual speed
    const CancelToken use = Owner().Use();
    co_await At(Moment::Late, use);
    PlayAnimation(_pieceView->Health()->CurrentHealth, AtOnce);
    co_await WaitWhile([this] { return _pieceView->VisualChildrens.empty(); }, use);
    TurnToOtherCell();
}

void IceHealth::TurnToOtherCell()
{
    for (const Ref<PieceView>& cell : _pieceView->VisualChildrens)
    {
        const Vector2Int way = cell ? cell->Coord() - _pieceView->Coord() : Vector2Int{};
        if (way == Vector2Int{}) continue;
        _animParent->SetLocalRotation(way.X > 0 ? 0 : way.X < 0 ? 180 : way.Y < 0 ? 90 : -90);
        return;
    }
}

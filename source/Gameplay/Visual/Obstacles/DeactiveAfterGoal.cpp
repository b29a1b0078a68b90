#include "Gameplay/Visual/Obstacles/DeactiveAfterGoal.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"

void DeactiveAfterGoal::Created()
{
    _pieceView = Owner().Get<PieceView>();
    _pieceView->OnDoneTargetUpdate.Subscribe(
        Life(), [this](const Core::DoneTargetUpdate& update) { OnDoneTargetUpdate(update.Count); });
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { OnSpawned(); });
    _pieceView->BackToPool.Subscribe(Life(), [this](const PieceReturned&) { _deActivated = false; });
}

void DeactiveAfterGoal::OnSpawned()
{
    if (!_goals || _goals->GetRemainingGoal(_pieceView->Id()) != 0) return;
    const auto* controller = _pieceView->AnimationController();
    const PieceAnimationData* deactive = controller ? controller->Find(PieceAnimation::Deactive) : nullptr;
    if (!deactive) return;
    _deActivated = true;
    deactive->Director->Play();
    deactive->Director->Complete();
}

void DeactiveAfterGoal::OnDoneTargetUpdate(int count)
{
    if (count > 0 || std::exchange(_deActivated, true)) return;
    if (auto* controller = _pieceView->AnimationController()) controller->Play(PieceAnimation::Deactive).Forget();
}

#include "Gameplay/Visual/Obstacles/Health/PlayHitOnChild.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/PieceView.h"

void PlayHitOnChild::PlayHit()
{
    const auto& owner = Owner().Get<PieceView>();
    for (const Ref<PieceView>& part : owner.VisualChildrens)
    {
        // The view of a lost part may serve another piece by now.
        if (!part || part->IsDestroyed || part->Root.Get() != &owner) continue;
        if (auto* controller = part->AnimationController()) controller->Play(PieceAnimation::Hit).Forget();
    }
}

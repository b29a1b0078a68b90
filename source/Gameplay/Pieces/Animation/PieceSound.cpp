#include "Gameplay/Pieces/Animation/PieceSound.h"
#include "Engine/Scene/ActionList.h"
#include "Gameplay/Pieces/Animation/PieceAnimationData.h"
#include "Gameplay/Pieces/PieceView.h"

void PieceSound::Actions(ActionList& a) { a("PlaySound", &PieceSound::Play); }

void PieceSound::Play()
{
    const PieceView& piece = Need(Owner().FindInParents<PieceView>(), "the piece of a sound");
    const PieceAnimation type = Owner().Get<PieceAnimationData>().State;
    // Stand-in pieces appear in groups, and the animation that makes them plays one sound for the group.
    const bool isStandIn =
        (piece.IsFake && type == PieceAnimation::Start) || (piece.IsLaunchFake && type == PieceAnimation::Launch);
    if (!isStandIn && piece.SoundManager()) piece.SoundManager()->PlaySound(_id);
}

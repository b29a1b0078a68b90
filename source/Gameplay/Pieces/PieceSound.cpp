#include "Gameplay/Pieces/PieceSound.h"
#include "Engine/Scene/ActionList.h"
#include "Gameplay/Pieces/PieceAnimationData.h"
#include "Gameplay/Pieces/PieceView.h"

void PieceSound::Actions(ActionList& a) { a("PlaySound", &PieceSound::Play); }

void PieceSound::Play()
{
    const PieceView& piece = Need(Owner().FindInParents<PieceView>(), "the piece of a sound");
    const PieceAnimation type = Owner().Get<PieceAnimationData>().State;
    // A stand-in comes with others of its kind, and what brings them has one sound for all.
    const bool isStandIn =
        (piece.IsFake && type == PieceAnimation::Start) || (piece.IsLaunchFake && type == PieceAnimation::Launch);
    if (!isStandIn && piece.SoundManager()) piece.SoundManager()->PlaySound(_id);
}

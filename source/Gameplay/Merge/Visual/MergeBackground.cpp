#include "Gameplay/Merge/Visual/MergeBackground.h"
#include "Engine/Motion/Tween.h"

void MergeBackground::Fields(FieldList& f)
{
    f.FIELDS(_parentTrans, _yOffset, _darkerTint, _defaultBg, _hintBg, _selectedBg, _destinationBg, _incorrectBG);
}

void MergeBackground::SetSprite(PictureRef normal)
{
    _defaultBg->Shown = std::move(normal);
    _defaultBg->FlipX = (Coord.X / 2 + Coord.Y) % 2 == 1;  // so that the pattern does not repeat plainly
    if ((Coord.X + Coord.Y) % 2 == 1) _defaultBg->Tint = _darkerTint;
}

void MergeBackground::SetState(PieceAnimation state)
{
    _defaultBg->SetEnabled(state == PieceAnimation::Idle);
    _selectedBg->SetEnabled(state == PieceAnimation::Selected);
    _incorrectBG->SetEnabled(state == PieceAnimation::MoveFailed);
    _destinationBg->SetEnabled(state == PieceAnimation::Sit);
    if (state != PieceAnimation::Sit) _hintBg->SetEnabled(state == PieceAnimation::Hint);

    if (state == PieceAnimation::Selected) Lift(_yOffset);
    else if (state == PieceAnimation::Idle) Lift(0);
}

void MergeBackground::Lift(float height)
{
    if (std::exchange(_liftedTo, height) == height) return;
    _lifting.Kill();
    _lifting = LocalMove(*_parentTrans, {0, height, 0}, 0.2);
}

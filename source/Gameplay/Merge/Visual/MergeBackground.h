#pragma once
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Motions.h"
#include "Gameplay/Visual/Changes/SelectPieceAnimation.h"

// One tile of the merge board. It shows whether its item is held, would merge with the held one, or refuses it.
class MergeBackground : public Component, public IMergeBackground
{
public:
    Vector2Int Coord;

    void SetState(PieceAnimation state) override;
    bool IsHinted() const { return _hintBg->IsActive(); }
    void SetSprite(PictureRef normal);  // after Coord: every other tile is a little darker

    void Created() override { SetState(PieceAnimation::Idle); }
    void Fields(FieldList& f) override;

private:
    void Lift(float height);

    Ref<SceneObject> _parentTrans;
    float _yOffset = 0.05f;  // how far the selected tile rises, in cells
    Colour _darkerTint;
    Ref<Sprite> _defaultBg, _hintBg, _selectedBg, _destinationBg, _incorrectBG;
    float _liftedTo = 0;
    Motion _lifting;
};

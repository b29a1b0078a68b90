#pragma once
#include "Engine/Draw/Sprite.h"
#include "Gameplay/Pieces/Health/ChangableOnHealth.h"

// A cake from which a slice goes with each hit.
class CakeHealth : public ChangableOnHealth
{
public:
    void Fields(FieldList& f) override;

private:
    void OnHealthChange(int health) override;

    std::vector<PictureRef> _pieceIcons;  // from health 1 on; the last is the whole cake, which is drawn already
    Ref<Sprite> _imgPieceIcon;
};

#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Scene/Component.h"

#include <vector>

class Image;
class Scrivo;

// The place of a row in a ranking: its number, a medal for the first three, and the colour of its card.
class RankView : public Component
{
public:
    void Show(int rank, bool isMine, bool mayHaveMedal = true);  // below 1: no place

    void Fields(FieldList& f) override;

private:
    Ref<Image> _card, _imgMedal;
    Ref<SceneObject> _place;  // the plain disc behind other ranks
    Ref<Scrivo> _txtRank, _txtMedalRank;
    std::vector<PictureRef> _medalSprites, _medalCards;  // of the ranks from 1
    PictureRef _plainCard, _myCard;
};

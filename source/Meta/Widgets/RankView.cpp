#include "Meta/Widgets/RankView.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"

void RankView::Show(int rank, bool isMine, bool mayHaveMedal)
{
    const bool hasMedal = mayHaveMedal && rank >= 1 && rank <= std::ssize(_medalSprites);
    _imgMedal->Owner().SetActive(hasMedal);
    _place->SetActive(!hasMedal && rank >= 1);
    (hasMedal ? _txtMedalRank : _txtRank)->SetText(std::to_string(rank));

    if (hasMedal) _imgMedal->Shown = _medalSprites[size_t(rank - 1)];
    _card->Shown = isMine ? _myCard : hasMedal ? _medalCards.at(size_t(rank - 1)) : _plainCard;
}

void RankView::Fields(FieldList& f)
{
    f.FIELDS(_card, _imgMedal, _place, _txtRank, _txtMedalRank, _medalSprites, _medalCards, _plainCard, _myCard);
}

#include "MiniGames/Feeder/SwipeHint.h"
#include "Common/Controls/PopUp.h"

void SwipeHint::Fields(FieldList& f) { f.FIELDS(_leftHand, _rightHand); }

void SwipeHint::Show(HungryCharacterType side, std::function<void()> onHidden)
{
    _onHidden = std::move(onHidden);
    OpenPopUp(Owner());
    (side == HungryCharacterType::Left ? _leftHand : _rightHand)->SetActive(true);
}

void SwipeHint::PointerUp(PointerEvent&)
{
    ClosePopUp(Owner());
    _onHidden();
}

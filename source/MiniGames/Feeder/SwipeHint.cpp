#include "MiniGames/Feeder/SwipeHint.h"

void SwipeHint::Fields(FieldList& f) { f("_leftHand", _leftHand)("_rightHand", _rightHand); }

void SwipeHint::Show(HungryCharacterType side, std::function<void()> onHidden)
{
    _onHidden = std::move(onHidden);
    Owner().SetActive(true);
    (side == HungryCharacterType::Left ? _leftHand : _rightHand)->SetActive(true);
}

void SwipeHint::PointerUp(PointerEvent&)
{
    Owner().SetActive(false);
    _onHidden();
}

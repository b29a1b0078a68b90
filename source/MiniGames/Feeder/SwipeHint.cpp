#include "MiniGames/Feeder/SwipeHint.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Timeline.h"

void SwipeHint::Fields(FieldList& f) { f("_leftHand", _leftHand)("_rightHand", _rightHand); }

void SwipeHint::Show(HungryCharacterType side, std::function<void()> onHidden)
{
    _onHidden = std::move(onHidden);
    Owner().SetActive(true);
    (side == HungryCharacterType::Left ? _leftHand : _rightHand)->SetActive(true);
}

void SwipeHint::PointerUp(PointerEvent&)
{
    Owner().Get<Group>().BlocksPointer = false;
    Owner().Get<Timeline>().PlayBackwards(1, false).OnEnd([this] { Owner().SetActive(false); });
    _onHidden();
}

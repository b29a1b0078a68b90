#include "MiniGames/Feeder/FoodElement.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Feeder/FeederManager.h"

void FoodElement::Set(FeederManager& manager, int index, PictureRef picture, float speed)
{
    _feederManager = manager;
    _speed = speed;
    Index = index;
    Owner().Get<Image>().Shown = std::move(picture);
}

void FoodElement::StartMoving()
{
    const Vector3 end = _feederManager->TREnd->LocalPosition();
    _fall = LocalMove(Owner(), end, _speed, {.Curve = Linear, .Only = Axes::Y, .BySpeed = true});
    _fall.OnStep([this] { CheckZone(); }).OnEnd([this] { Owner().Destroy(); });
}

void FoodElement::CheckZone()
{
    auto isBelow = [this](const SceneObject& mark) { return Owner().Position().Y < mark.Position().Y; };
    if (_state == State::Above && isBelow(*_feederManager->TRSwipeStart))
    {
        _state = State::InZone;
        _feederManager->SetInSwipe(*this);
    }
    if (_state == State::InZone && isBelow(*_feederManager->TRSwipeEnd))
    {
        _state = State::Below;
        _feederManager->SetOutOfSwipe(*this);
    }
}

Task<> FoodElement::SwipeToCharacter(SceneObject& target)
{
    _fall.Kill();
    Scale(Owner(), 0.7f, _swipeSpeed);
    co_await Move(Owner(), target.Position(), _swipeSpeed).Done(Life());
}

void FoodElement::Vanish()
{
    Scale(Owner(), 0, 0.25, {.Curve = InBack});
    Owner().Destroy(0.6);
}

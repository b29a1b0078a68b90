#include "MiniGames/Bakery/Oven.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Bakery/BakeryManager.h"
#include "MiniGames/Bakery/Bread.h"

namespace
{
constexpr Colour CookingColour{1, 0.92156863f, 0.015686275f}, ReadyColour{0, 1, 0}, BurnedColour{1, 0, 0};
}

void Oven::Fields(FieldList& f)
{
    f.FIELDS(_sg, _mouth, _idle, _filled, _cooking, _done, _destroyed, _burning, _cookingSound, _doneSound,
        _burnedSound, _fireSound);
    f("Slider", _slider)("CookingTime", _cookingTime)("ReadyTime", _readyTime)("BurnedTime", _burnedTime);
}

void Oven::Created() { _manager = Owner().FindInParents<BakeryManager>(); }

bool Oven::AddDough()
{
    if (_state != OvenState::Idle) return false;
    _state = OvenState::Cooking;
    _sg->Play(_filled, false);
    _sg->Queue(_cooking, true);
    StartTimer(CookingColour, _cookingTime, &Oven::ChangeToCooked);
    _cookingSound->Play();
    _manager->OnAddDough(*this);
    return true;
}

void Oven::ChangeToCooked()
{
    SetState(OvenState::Ready, _done);
    StartTimer(ReadyColour, _readyTime, &Oven::ChangeToBurned);
    _doneSound->Play();
    _manager->OnCooked(*this);  // last: the tutorial stops the timer that has just begun
}

void Oven::ChangeToBurned()
{
    SetState(OvenState::Burned, _destroyed);
    StartTimer(BurnedColour, _burnedTime, &Oven::ChangeToBurning);
    _burnedSound->Play();
    _manager->OnBurned();
}

void Oven::ChangeToBurning()
{
    SetState(OvenState::Fire, _burning);
    _fireSound->Play();
}

void Oven::PointerClick(PointerEvent&)
{
    if (_state != OvenState::Ready && _state != OvenState::Burned) return;
    const BreadState bread = _state == OvenState::Ready ? BreadState::Cooked : BreadState::Burned;
    if (_manager->InstantiateBread(bread, Mouth())) OnRetry();
}

void Oven::OnRetry()
{
    CancelAnimation();
    SetState(OvenState::Idle, _idle);
    _slider->Filled = 0;
}

void Oven::CancelAnimation() { _timer.Kill(); }

void Oven::SetState(OvenState state, const std::string& clip)
{
    _state = state;
    _sg->Play(clip, true);
}

void Oven::StartTimer(Colour colour, double seconds, void (Oven::*next)())
{
    _slider->Tint = colour;
    _slider->Filled = 1;
    _timer = Fill(*_slider, 0, seconds, {.Curve = Linear});
    _timer.OnEnd([this, next] { (this->*next)(); });
}

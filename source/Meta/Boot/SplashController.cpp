#include "Meta/Boot/SplashController.h"

#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Waits.h"

// The pictures of the first scene are made while the splash hides it.
void SplashController::Created() { _screen->WaitsForPictures = false; }

void SplashController::Destroyed()
{
    if (_screen) _screen->WaitsForPictures = true;
}

void SplashController::ShowProgress(float share)
{
    constexpr double Speed = 10;  // bars a second
    FillTo(share, (share - _slider->Value()) / Speed);
}

Task<> SplashController::PlayExitAnim()
{
    co_await WaitForPictures();
    _screen->WaitsForPictures = true;
    _group->BlocksPointer = false;
    FillTo(1, _exitTime / 2);
    Fade(*_group, 0, _exitTime, {.Curve = InQuad, .Unscaled = true});
    co_await RealDelay(_exitTime, Life());  // the level stops game time while the window is not in front
}

// The player would watch a slow device put the scene together. Yet a window that is not drawn never has it whole.
Task<> SplashController::WaitForPictures()
{
    constexpr double LongestWait = 1;  // second
    const CancelToken limit = Owner().Loop().After(LongestWait);
    co_await WaitWhile([this, limit] { return _screen->MissesPictures() && !limit.IsCancelled(); }, Life());
}

void SplashController::FillTo(float share, double seconds)
{
    if (share <= _target) return;
    _target = share;
    _filling.Kill();
    _filling = Animate(*this, _slider->Value(), share, seconds, [this](float value) { _slider->Set(value); },
        {.Curve = Linear, .Unscaled = true});
}

void SplashController::Fields(FieldList& f)
{
    f.FIELDS(_group, _enterTime, _exitTime);
    f("Slider", _slider);
}

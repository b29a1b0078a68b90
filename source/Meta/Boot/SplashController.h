#pragma once
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Motion/Motion.h"

class Group;

// The picture that covers the start of the game, with its bar.
class SplashController : public Component
{
public:
    void ShowProgress(float share);  // the bar never goes back
    Task<> PlayExitAnim();           // fills the bar and fades; what lies below takes touches meanwhile
    void Dispose() { Owner().Destroy(); }

    void Created() override;
    void Started() override { ShowEnterAnim(); }
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    void ShowEnterAnim() { FillTo(0.2f, _enterTime); }
    Task<> WaitForPictures();
    void FillTo(float share, double seconds);

    Ref<Slider> _slider;
    Ref<Group> _group;
    float _enterTime = 0.3f, _exitTime = 0.2f;  // seconds
    Ref<Screen> _screen{Service<Screen>()};     // which may go first
    float _target = 0;
    Motion _filling;
};

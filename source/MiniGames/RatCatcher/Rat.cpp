#include "MiniGames/RatCatcher/Rat.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Interface/Image.h"
#include "MiniGames/RatCatcher/RatCatcherManager.h"

constexpr double RatFadeSeconds = 0.5;

void Rat::Fields(FieldList& f) { f.FIELDS(_image, _shine, _stars, _catchSound); }

void Rat::SetManager(RatCatcherManager& manager) { _manager = manager; }

void Rat::Created()
{
    _image->Tint = {0, 0, 0, 0};
    _button = Owner().Get<Button>();
    _button->Interactable = false;
    _button->AddListener([this] { OnTapped(); }, Life());
}

void Rat::Set()
{
    _button->Interactable = true;
    _shine->SetActive(true);
    _tint.Complete();
    _tint = Tint(*_image, {1, 1, 1, 1}, RatFadeSeconds);
    _image->Owner().SetLocalScale(0.5f);
    Scale(_image->Owner(), 1, 0.3, {.Curve = OutBack});
}

void Rat::OnTapped()
{
    _button->Interactable = false;
    _shine->SetActive(false);
    _stars->Play();
    _catchSound->Play();
    Wiggle(RatFadeSeconds);
    _tint.Kill();
    _tint = Tint(*_image, {0, 0, 0, 0}, RatFadeSeconds);
    _manager->RatCatched();  // last: the next rat may be this one again, and must not fade away
}

void Rat::Lost()
{
    Wiggle(1);
    Punch(_image->Owner(), Property::Slide, {16, 16}, 1);
    _tint.Complete();
    _tint = Tint(*_image, {1, 0, 0, 1}, 0.1, {.Loops = 10, .Loop = LoopKind::BackAndForth});
}

void Rat::Wiggle(double seconds)
{
    constexpr float Degrees = 18;
    _wiggle.Complete();
    _wiggle = Punch(_image->Owner(), Property::LocalRotation, {0, 0, Degrees}, seconds);
}

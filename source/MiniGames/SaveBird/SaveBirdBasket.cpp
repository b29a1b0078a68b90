#include "MiniGames/SaveBird/SaveBirdBasket.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/SaveBird/SaveBirdItem.h"
#include "MiniGames/SaveBird/SaveBirdManager.h"

void SaveBirdBasket::Fields(FieldList& f)
{
    f.FIELDS(_manager, _look, _passengers, _feathers, _catchSound);
    f("speed", _speed);
}

void SaveBirdBasket::Created()
{
    Owner().Get<Body>().Entered.Subscribe(Life(), [this](const Contact& contact) { OnEntered(contact); });
}

void SaveBirdBasket::Update()
{
    constexpr float NearEnough = 0.1f;
    const Camera* camera = _screen->Main();
    if (_manager->IsLost() || !_pointer->IsDown() || !camera) return;
    _pointer->Hold();

    const float way = camera->ToWorld(_pointer->Position()).X - Owner().Position().X;
    if (std::abs(way) <= NearEnough) return;
    const float stride = float(_speed * _loop->Delta());
    Owner().SetPosition(Owner().Position() + Vector3{std::clamp(way, -stride, stride), 0});  // never past the pointer
}

void SaveBirdBasket::OnEntered(const Contact& contact)
{
    SceneObject& other = contact.Other->Owner();
    if (other.Tag != "Piece") return;
    other.Get<SaveBirdItem>().Saved();
    ShowCatch();
}

void SaveBirdBasket::ShowCatch()
{
    if (const auto seat = size_t(_manager->Score() - 1); seat < _passengers.size()) _passengers[seat]->SetActive(true);
    _feathers->Play();
    _catchSound->Play();
    _bounce.Complete();
    _bounce = Punch(*_look, Property::Scale, {0.12f, -0.16f}, 0.3, 8);
}

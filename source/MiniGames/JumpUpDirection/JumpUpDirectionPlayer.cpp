#include "MiniGames/JumpUpDirection/JumpUpDirectionPlayer.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Fields.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionManager.h"

void JumpUpDirectionPlayer::Fields(FieldList& f)
{
    f.FIELDS(_hopSound, _trapSound, _btnLeft, _btnRight, _renderer, _dust, _sparks);
    f("YOffset", _yOffset)("Duration", _duration)("Ease", _ease);
}

void JumpUpDirectionPlayer::SetManager(JumpUpDirectionManager& manager) { _manager = manager; }

void JumpUpDirectionPlayer::Created()
{
    _startPos = Owner().Position();
    _rigidbody = Owner().Get<Body>();
    _rigidbody->Entered.Subscribe(Life(), [this](const Contact& contact) { OnEntered(contact); });
    _btnLeft->AddListener([this] { Btn_Left(); }, Life());
    _btnRight->AddListener([this] { Btn_Right(); }, Life());
}

void JumpUpDirectionPlayer::OnDisabled()
{
    _hop.Kill();
    if (_rigidbody) _rigidbody->Simulated = false;
}

Bounds JumpUpDirectionPlayer::Extent() const { return _renderer->Extent(); }

void JumpUpDirectionPlayer::ResetIt()
{
    _hop.Kill();
    Owner().SetPosition(_startPos);
    _currentPlace = TowerRow::StartColumn;
    _rigidbody->Halt();
    _rigidbody->Simulated = true;
    SetDazed(false);
}

// A hop out of a fall may save the rabbit, but the fall keeps its speed: nobody gets far by hopping on air.
void JumpUpDirectionPlayer::Hop(int side)
{
    constexpr float ArcHeight = 0.45f;
    const int column = _currentPlace + side;
    if (!IsActive() || IsMoving() || _isDazed || column < 0 || column >= TowerRow::Columns) return;

    _currentPlace = column;
    _manager->AddScore(1);
    _rigidbody->Simulated = false;
    const Vector3 destination = _manager->GetXPos(column, Owner().Position().Y + _yOffset);
    _hop = Jump(Owner(), destination, ArcHeight, 1, _duration, {.Curve = _ease});
    _hop.OnEnd([this] { _rigidbody->Simulated = true; });

    _renderer->FlipX = side < 0;
    _hopSound->Play();
    Stretch({-0.15f, 0.2f});
}

void JumpUpDirectionPlayer::OnEntered(const Contact& contact)
{
    if (contact.Pushes)
    {
        SetDazed(false);
        _dust->Play();
        Stretch({0.2f, -0.2f});
        _manager->OnLanded();
    }
    else if (contact.Other->Owner().Tag == "Enemy")
    {
        SetDazed(true);
        _sparks->Play();
        _trapSound->Play();
    }
}

void JumpUpDirectionPlayer::SetDazed(bool isDazed)
{
    constexpr Colour Singed{0.55f, 0.5f, 0.65f, 1};
    _isDazed = isDazed;
    _renderer->Tint = isDazed ? Singed : Colour{};
    _renderer->FlipY = isDazed;
}

void JumpUpDirectionPlayer::Stretch(Vector2 by)
{
    _stretch.Complete();
    _stretch = Punch(*_renderer->Owner().Parent(), Property::Scale, by, 0.25, 6, 0.4f);  // around the feet
}

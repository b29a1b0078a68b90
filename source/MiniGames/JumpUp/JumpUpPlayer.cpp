#include "MiniGames/JumpUp/JumpUpPlayer.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/JumpUp/JumpUpManager.h"

constexpr std::string_view TrapTag = "Enemy", GroundTag = "Ground", PlatformBottomTag = "PlatformBottom";

void JumpUpPlayer::Fields(FieldList& f)
{
    f.FIELDS(_renderer, _dust, _jumpSound, _doubleJumpSound, _landSound, _deadSound, _btnJump, _btnDoubleJump);
    f("JumpForce", _jumpForce)("DoubleJumpForce", _doubleJumpForce)("JumpingSprite", _jumpingSprite);
    f("DeadSprite", _deadSprite);
}

void JumpUpPlayer::SetManager(JumpUpManager& manager) { _manager = manager; }

void JumpUpPlayer::Created()
{
    _startPos = Owner().Position();
    _restingSprite = _renderer->Shown;
    _rigidbody = Owner().Get<Body>();
    _rigidbody->Entered.Subscribe(Life(), [this](const Contact& contact) { OnEntered(contact); });
    _rigidbody->Left.Subscribe(Life(), [this](const Contact& contact) { OnLeft(contact); });
    _btnJump->AddListener([this] { Btn_Jump(); }, Life());
    _btnDoubleJump->AddListener([this] { Btn_DoubleJump(); }, Life());
}

void JumpUpPlayer::GoToStart()
{
    Owner().SetPosition(_startPos);
    _rigidbody->Halt();
    _exited = _exitedGround = false;
    Grounded = true;
    ShowPose(_restingSprite, {});
}

void JumpUpPlayer::Leap(int force, int rows)
{
    if (!Grounded || _manager->Lost) return;
    Grounded = false;
    _rigidbody->Halt();
    _rigidbody->Push({0, float(force)});
    _manager->AddScore(rows);
    (rows == 1 ? _jumpSound : _doubleJumpSound)->Play();
    ShowPose(_jumpingSprite, {-0.15f, 0.2f});
}

void JumpUpPlayer::OnEntered(const Contact& contact)
{
    const std::string& tag = contact.Other->Owner().Tag;
    if (tag == PlatformBottomTag) _exitedGround = true;
    else if (tag == GroundTag && contact.Pushes) Land();  // a platform that is only passed allows no jump in the air
    else if (tag == TrapTag && _exited && !_manager->Lost)
    {
        _manager->OnLost();
        _deadSound->Play();
        ShowDead();
    }
}

void JumpUpPlayer::OnLeft(const Contact& contact)
{
    if (contact.Other->Owner().Tag == TrapTag) _exited = true;
}

void JumpUpPlayer::Land()
{
    _exited = false;
    if (!std::exchange(_exitedGround, false)) return;
    Grounded = true;
    _landSound->Play();
    _dust->Play();
    if (_renderer->Shown != _deadSprite) ShowPose(_restingSprite, {0.22f, -0.22f});
}

void JumpUpPlayer::ShowPose(const PictureRef& pose, Vector2 stretch)
{
    _renderer->Shown = pose;
    _stretch.Complete();
    _stretch = Punch(*_renderer->Owner().Parent(), Property::Scale, stretch, 0.3, 6, 0.4f);  // around the feet
}

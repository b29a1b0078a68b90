#include "MiniGames/Flappy/FlappyPlayer.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"
#include "MiniGames/Arcade/Movers/ICollectable.h"
#include "MiniGames/Flappy/FlappyManager.h"

constexpr std::string_view ObstacleTag = "Enemy", CoinTag = "Coin", BoosterTag = "MiniGame1";

void FlappyPlayer::Fields(FieldList& f)
{
    f.FIELDS(JumpPower, _rigidbody, _skeletonAnimation, _coinAudioPlayer, _boosterAudioPlayer, _flyAudioPlayer,
        _impactAudioPlayer, _sparks, _feathers);
    f("idleAnimation", _idleAnimation)("flapAnimation", _flapAnimation)("deadAnimation", _deadAnimation);
    f("flyeffect", _flyEffect)("effectOffset", _effectOffset);
}

void FlappyPlayer::Created()
{
    _flappyManager = Owner().FindInParents<FlappyManager>();
    _startPos = Owner().Position();
    _rigidbody->Simulated = false;
    _rigidbody->Entered.Subscribe(Life(), [this](const Contact& contact) { Touch(contact); });
    FlappyEvents::Above(*this).OnStartAction.Subscribe(Life(), [this](auto) { TakeOff(); });
}

// The beak follows the flight: up in a climb, down in a fall.
void FlappyPlayer::Update()
{
    constexpr float DegreesPerSpeed = 3, Steepest = -40, Agility = 14;
    const float wanted = _lost ? 0 : std::max(_rigidbody->Velocity.Y * DegreesPerSpeed, Steepest);
    const float share = 1 - std::exp(-Agility * float(Memory()->Loop().Delta()));
    SceneObject& figure = _skeletonAnimation->Owner();
    figure.SetLocalRotation(std::lerp(figure.LocalRotation(), wanted, share));
}

void FlappyPlayer::TakeOff()
{
    _lost = false;
    _rigidbody->Simulated = true;
    Jump();
}

void FlappyPlayer::Jump()
{
    if (_lost || _paused) return;
    _rigidbody->Halt();  // every tap climbs equally, also the second of two within one step
    _rigidbody->Push({0, JumpPower});
    ShowFlap();
}

void FlappyPlayer::ShowFlap()
{
    _flyAudioPlayer->Play();
    _skeletonAnimation->Play(_flapAnimation, false);
    _skeletonAnimation->Queue(_idleAnimation, true);

    _effectDrift.Kill();
    _flyEffect->SetPosition(Owner().Position());
    _flyEffect->SetActive(true);
    _effectDrift = Move(*_flyEffect, -_effectOffset, 0.2, {.Relative = true});
    _effectDrift.OnEnd([effect = _flyEffect] { effect->SetActive(false); });
}

void FlappyPlayer::Touch(const Contact& contact)
{
    SceneObject& other = contact.Other->Owner();
    if (_lost) return;
    if (other.Tag == ObstacleTag) return Crash();
    if (other.Tag != CoinTag && other.Tag != BoosterTag) return;

    const bool isCoin = other.Tag == CoinTag;
    (isCoin ? _coinAudioPlayer : _boosterAudioPlayer)->Play();
    if (isCoin) _flappyManager->OnPoint();
    else _flappyManager->OnEggCollected();
    _sparks->Play();
    other.Get<ICollectable>().Collect();
}

void FlappyPlayer::Crash()
{
    _lost = true;
    _impactAudioPlayer->Play();
    _feathers->Play();
    _skeletonAnimation->Play(_deadAnimation, true);
    _turn = Rotate(Owner(), 40, 0.6);
    _flappyManager->OnLost().Forget();
}

void FlappyPlayer::ResetIt()
{
    _lost = false;
    _rigidbody->Halt();
    Owner().SetPosition(_startPos);
    _turn.Kill();
    _turn = Rotate(Owner(), 0, 0.1);
    _skeletonAnimation->Play(_idleAnimation, true);
}

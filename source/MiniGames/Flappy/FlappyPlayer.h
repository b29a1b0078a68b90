#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class AudioPlayer;
class Body;
class FlappyManager;
class Particles;
class Skeleton;
struct Contact;

// The bird: it falls, climbs at a tap, picks up what it touches and crashes into all else.
class FlappyPlayer : public Component
{
public:
    float JumpPower = 400;

    void Jump();  // ignored before the start, in a pause and after a crash
    void ResetIt();
    void PauseIt() { _paused = true; }
    void ResumeIt() { _paused = false; }

    void Created() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void TakeOff();
    void ShowFlap();
    void Touch(const Contact& contact);
    void Crash();

    Ref<Body> _rigidbody;
    Ref<Skeleton> _skeletonAnimation;
    std::string _idleAnimation, _flapAnimation, _deadAnimation;
    AssetRef<AudioPlayer> _coinAudioPlayer, _boosterAudioPlayer, _flyAudioPlayer, _impactAudioPlayer;
    Ref<SceneObject> _flyEffect;
    Vector3 _effectOffset;
    Ref<Particles> _sparks, _feathers;

    Ref<FlappyManager> _flappyManager;
    Vector3 _startPos;
    Motion _turn, _effectDrift;
    bool _lost = true, _paused = false;
};

#include "MiniGames/FruitKnife/FlameThrower.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/HitArea.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Tween.h"

constexpr float FlameAtRest = 0.4f;  // a moment of its clip

void FlameThrower::Fields(FieldList& f)
{
    f.FIELDS(_sound);
    f("Skeleton", _skeleton)("end2", _extendsTo)("delta", _retractsFrom)("dur1", _extendSeconds);
    f("dur", _retractSeconds)("colliders", _colliders);
}

void FlameThrower::Started()
{
    ShowAt(FlameAtRest);
    SetPlaying(false);
}

void FlameThrower::Update()
{
    if (_pointer->WentDown() && !_playing) Extend();
}

void FlameThrower::Extend()
{
    SetPlaying(true);
    _sound->Play();
    Animate(*this, FlameAtRest, _extendsTo, _extendSeconds, [this](float time) { ShowAt(time); }).OnEnd([this] {
        Retract();
    });
}

void FlameThrower::Retract()
{
    Animate(*this, _retractsFrom, FlameAtRest, _retractSeconds, [this](float time) { ShowAt(time); }).OnEnd([this] {
        SetPlaying(false);
    });
}

void FlameThrower::ShowAt(float clipTime) { _skeleton->ShowPoseAt("animation", clipTime); }

void FlameThrower::SetPlaying(bool playing)
{
    _playing = playing;
    for (const Ref<HitArea>& collider : _colliders) collider->SetEnabled(playing);
}

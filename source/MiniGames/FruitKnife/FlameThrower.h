#pragma once
#include "Engine/Scene/Scene.h"

class AudioPlayer;
class HitArea;
class Pointer;
class Skeleton;

// At a tap a flame shoots out and draws back. Its hit areas are on for exactly that time.
class FlameThrower : public Component
{
public:
    bool IsPlaying() const { return _playing; }

    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void Extend();
    void Retract();
    void ShowAt(float clipTime);
    void SetPlaying(bool playing);

    Ref<Skeleton> _skeleton;
    float _extendsTo = 1, _retractsFrom = 1;  // moments of its clip
    double _extendSeconds = 0.3, _retractSeconds = 0.4;
    std::vector<Ref<HitArea>> _colliders;
    AssetRef<AudioPlayer> _sound;

    Service<Pointer> _pointer;
    bool _playing = false;
};

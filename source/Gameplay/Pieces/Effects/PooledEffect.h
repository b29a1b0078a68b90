#pragma once
#include "Engine/Motion/Timeline.h"
#include "Gameplay/Pieces/Effects/EffectType.h"
#include "Gameplay/Pieces/PooledObject.h"

class Particles;

// A short effect, taken from its pool, placed by whoever took it, and given back by Owner().Dispose() or by itself.
class PooledEffect : public Component
{
public:
    bool AutoKill = false;  // goes back by itself after Delay
    float Delay = 0;        // game seconds

    void Play();
    void OnPoolSpawned(EffectType type);
    void OnPoolDespawned();
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Begin();
    Task<> ReturnLater();
    bool _playOnSpawn = true;
    std::vector<Ref<Timeline>> _timelines;  // all of its object and below, like the particles
    std::vector<Ref<Particles>> _particles;
    PooledObject _looks;
};

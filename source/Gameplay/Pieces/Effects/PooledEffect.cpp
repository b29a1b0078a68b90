#include "Gameplay/Pieces/Effects/PooledEffect.h"
#include "Engine/Draw/Particles.h"

void PooledEffect::Created()
{
    for (Timeline* timeline : Owner().AllInChildren<Timeline>()) _timelines.push_back(timeline);
    for (Particles* particles : Owner().AllInChildren<Particles>()) _particles.push_back(particles);
    _looks.Init(Owner());
}

void PooledEffect::OnPoolSpawned(EffectType)
{
    _looks.Reset();
    if (_playOnSpawn) Begin().Forget();
}

void PooledEffect::OnPoolDespawned() { _looks.Reset(); }

// The effect starts later in the frame, after the code that took it from the pool has placed it.
Task<> PooledEffect::Begin()
{
    co_await At(Moment::Motion, Owner().Use());
    Play();
}

void PooledEffect::Play()
{
    Owner().SetActive(true);
    for (auto& timeline : _timelines)
        if (timeline) timeline->Play();
    for (auto& particles : _particles)
        if (particles) particles->Play();
    if (AutoKill) ReturnLater().Forget();
}

Task<> PooledEffect::ReturnLater()
{
    co_await ::Delay(Delay, Owner().Use());
    Owner().Dispose();
}

void PooledEffect::Fields(FieldList& f) { f.FIELDS(AutoKill, Delay, _playOnSpawn); }

#include "Gameplay/Pieces/PooledEffect.h"
#include "Engine/Draw/Particles.h"

void PooledEffect::Created()
{
    if (_particles.empty())
        for (Particles* particles : Owner().AllInChildren<Particles>()) _particles.push_back(particles);
    if (!_anim) _anim = Owner().FindInChildren<Timeline>();
    _looks.Init(Owner());
}

void PooledEffect::OnPoolSpawned(EffectType)
{
    _looks.Reset();
    if (_playOnSpawn) Play();
}

void PooledEffect::OnPoolDespawned() { _looks.Reset(); }

void PooledEffect::Play()
{
    Owner().SetActive(true);
    if (_anim) _anim->Play();
    for (auto& particles : _particles)
        if (particles) particles->Play();
    if (AutoKill) ReturnLater().Forget();
}

Task<> PooledEffect::ReturnLater()
{
    co_await ::Delay(Delay, Owner().Use());
    Owner().Dispose();
}

void PooledEffect::Fields(FieldList& f)
{
    f("AutoKill", AutoKill)("Delay", Delay)("_playOnSpawn", _playOnSpawn)("_anim", _anim)("Particles", _particles);
}

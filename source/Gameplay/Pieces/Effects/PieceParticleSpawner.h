#pragma once
#include "Gameplay/Pieces/Effects/IEffectFactory.h"

// Makes the first effects of a level before anybody needs them.
class PieceParticleSpawner : public Object, public IStart
{
public:
    PieceParticleSpawner(IEffectFactory& effectFactory, std::vector<EffectType> effects)
        : _effects(std::move(effects)), _effectFactory(effectFactory)
    {}
    void Start() override
    {
        for (EffectType type : _effects)
            if (PooledEffect* effect = _effectFactory.Create(type)) effect->Owner().Dispose();
    }

private:
    std::vector<EffectType> _effects;
    IEffectFactory& _effectFactory;
};

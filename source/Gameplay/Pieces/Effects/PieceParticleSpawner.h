#pragma once
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"

// Makes the first effects of a level before anybody needs them.
class PieceParticleSpawner : public Object, public IStart
{
public:
    PieceParticleSpawner(CustomEffectFactory& effectFactory, std::vector<EffectType> effects)
        : _effects(std::move(effects)), _effectFactory(effectFactory)
    {}
    void Start() override
    {
        for (EffectType type : _effects)
            if (PooledEffect* effect = _effectFactory.Create(type)) effect->Owner().Dispose();
    }

private:
    std::vector<EffectType> _effects;
    CustomEffectFactory& _effectFactory;
};

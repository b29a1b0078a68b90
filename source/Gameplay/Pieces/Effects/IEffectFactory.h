#pragma once
#include "Gameplay/Pieces/Effects/PooledEffect.h"

// Hands out effects. None for a type without a template: every caller goes on without it.
class IEffectFactory
{
public:
    virtual ~IEffectFactory() = default;
    virtual PooledEffect* Create(EffectType type) = 0;
};

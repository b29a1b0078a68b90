#pragma once
#include "Engine/Scene/Pool.h"
#include "Gameplay/Pieces/Effects/PooledEffect.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include <map>

// Hands out effects, from one pool for each type, made when it is first asked for.
class CustomEffectFactory : public Object
{
public:
    CustomEffectFactory(Scope& level, const ::ItemsCollection& items, SceneObject& board)
        : _level(level), _items(items), _board(board)
    {}
    PooledEffect* Create(EffectType type);  // none for a type without a template: every caller goes on without it

private:
    Scope& _level;
    const ::ItemsCollection& _items;
    Ref<SceneObject> _board;
    std::map<EffectType, std::unique_ptr<Pool<PooledEffect>>> _pools;
};

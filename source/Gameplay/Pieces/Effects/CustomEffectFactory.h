#pragma once
#include "Engine/Scene/Pool.h"
#include "Gameplay/Pieces/Effects/IEffectFactory.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include <map>

// One pool for each type of effect, made when it is first asked for.
class CustomEffectFactory : public Object, public IEffectFactory
{
public:
    CustomEffectFactory(Scope& level, const ItemsCollection& items, SceneObject& board)
        : _level(level), _items(items), _board(board)
    {}
    PooledEffect* Create(EffectType type) override;

private:
    Scope& _level;
    const ItemsCollection& _items;
    Ref<SceneObject> _board;
    std::map<EffectType, std::unique_ptr<Pool<PooledEffect>>> _pools;
};

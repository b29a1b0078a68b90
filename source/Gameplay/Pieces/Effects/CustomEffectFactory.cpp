#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"

PooledEffect* CustomEffectFactory::Create(EffectType type)
{
    auto found = _pools.find(type);
    if (found == _pools.end())
    {
        auto looks = _items.GetEffect(type);
        if (!looks) return nullptr;
        SceneObject& holder = _level.Get<SceneTree>().Make(_level, *_board, NameOf(type));
        found =
            _pools.emplace(type, std::make_unique<Pool<PooledEffect>>(looks, _level, holder, PoolOrder::OldestFirst))
                .first;
        found->second->Fill(2);
    }
    return &found->second->Take(type);
}

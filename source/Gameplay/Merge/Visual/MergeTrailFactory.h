#pragma once
#include "Engine/Scene/Pool.h"
#include "Gameplay/Visual/EndGameTrail.h"

// The sparkling trails of eggs and prizes. They are authored in cells and take the scale of what carries them.
class MergeTrailFactory : public Object, public IEndGameTrailFactory
{
public:
    MergeTrailFactory(Scope& scope, std::shared_ptr<const Template> from, SceneObject& container)
        : _pool(std::move(from), scope, container, PoolOrder::OldestFirst)
    {
        _pool.Fill(5);
    }
    EndGameTrail& Create() override { return _pool.Take(); }

private:
    Pool<EndGameTrail> _pool;
};

#pragma once
#include "Gameplay/UI/WorldPool.h"
#include "Gameplay/Visual/EndGameTrail.h"

// Trails of the end of a level, pooled in the level scene.
class EndGameTrailFactory : public Object, public IEndGameTrailFactory
{
public:
    EndGameTrailFactory(Scope& scene, std::shared_ptr<const Template> from)
        : _pool(scene, std::move(from), "EndGameTrail")
    {}
    EndGameTrail& Create() override { return _pool.Take(); }

private:
    WorldPool<EndGameTrail> _pool;
};

#pragma once
#include "Common/Shell/SceneRoots.h"
#include "Engine/Scene/Pool.h"
#include "Gameplay/Visual/EndGameTrail.h"

// Trails of the end of a level, pooled in the level scene.
class EndGameTrailFactory : public Object, public IEndGameTrailFactory
{
public:
    EndGameTrailFactory(Scope& scene, std::shared_ptr<const Template> from) : _scene(scene), _from(std::move(from)) {}
    EndGameTrail& Create() override;

private:
    Scope& _scene;
    std::shared_ptr<const Template> _from;
    Pool<EndGameTrail>* _pool = nullptr;
};

#include "Gameplay/UI/LevelEnd/EndGameTrailFactory.h"

EndGameTrail& EndGameTrailFactory::Create()
{
    if (!_pool)
    {
        SceneObject& home =
            _scene.Get<SceneTree>().Make(_scene, _scene.Get<SceneRoots>().Game->World(), "EndGameTrail");
        _pool = &_scene.Add<Pool<EndGameTrail>>(_from, _scene, home, PoolOrder::NewestFirst);
        _pool->Fill(5);
    }
    return _pool->Take();
}

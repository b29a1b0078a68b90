#pragma once
#include "Common/Scenes/GameParent.h"
#include "Common/Scenes/SceneRoots.h"
#include "Common/ShellMessages.h"
#include "Engine/Scene/Pool.h"
#include "Engine/Services/Topic.h"

// Empties the pool when the menu opens: objects that stayed would keep the memory around them from being given back.
inline void EmptyAfterLevels(PoolCore& pool, Scope& scene)
{
    scene.Get<Topic<MenuOpened>>().Subscribe(pool.Life(), [&pool](const MenuOpened&) { pool.Trim(0); });
}

// A pool below the world of the level scene. Made when it is first needed: then the scene is there.
template <class T> class WorldPool
{
public:
    WorldPool(Scope& scene, std::shared_ptr<const Template> from, std::string name)
        : _scene(scene), _from(std::move(from)), _name(std::move(name))
    {}

    T& Take()
    {
        if (!_pool) Make();
        return _pool->Take();
    }

private:
    void Make()
    {
        SceneObject& container = _scene.Get<SceneTree>().Make(_scene, _scene.Get<SceneRoots>().Game->World(), _name);
        _pool = &_scene.Add<Pool<T>>(_from, _scene, container, PoolOrder::NewestFirst);
        _pool->Fill(5);
        EmptyAfterLevels(*_pool, _scene);
    }

    Scope& _scene;
    AssetRef<Template> _from;
    std::string _name;
    Pool<T>* _pool = nullptr;
};

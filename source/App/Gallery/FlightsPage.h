#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Loop.h"

class ObjectPooler;
class Template;

// Things that fly by themselves. This sends them off again and again.
class FlightsPage : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> ShootBeams();
    Task<> SendClouds();

    AssetRef<Template> _laser;  // has a DiscoBoosterLaser
    Ref<SceneObject> _disco;
    std::vector<Ref<SceneObject>> _targets;
    Ref<ObjectPooler> _clouds;
};

#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Loop.h"

class GridView;
class Template;
namespace Core
{
class LaunchChange;
}

// Shoots a beam at each piece that a launch destroys, of whatever kind, one after another. The beams stay with its
// object and go with it. For a disco's own launch there is DiscoLaser.
class DiscoBoosterLaser : public Component
{
public:
    Task<> PlayLaser(GridView& grid, std::shared_ptr<Core::LaunchChange> launch, CancelToken token);
    Task<> PlayLaser(Vector3 from, std::vector<Vector3> targets, CancelToken token);

    void Fields(FieldList& f) override;

private:
    AssetRef<Template> _laserController;
    double _delayBetweenLaser = 0.1;  // seconds
};

#pragma once
#include "Gameplay/Core/Changes.h"
#include "Gameplay/Pieces/PooledEffect.h"
#include "Gameplay/Visual/GridView.h"

// Shoots the beams of a disco, one after another, at the plain pieces that its launch takes.
class DiscoLaser : public Component
{
public:
    using LaunchPointer = std::shared_ptr<Core::LaunchChange>;
    using DestroyPointer = std::shared_ptr<Core::DestroyChange>;

    Task<> PlayLaser(GridView& grid, LaunchPointer launch);  // all of them
    Task<> PlayOneLaser(
        GridView& grid, LaunchPointer launch, DestroyPointer target);  // at once done when it is no target
    void DisposeLaser();                                               // the beams disappear

    void Created() override;
    void Destroyed() override { _beams.clear(); }
    void Fields(FieldList& f) override;

private:
    bool IsLaserValid(const GridView& grid, const Core::LaunchChange& launch, const Core::DestroyChange& target) const;

    float _delayBetweenLaser = 0.05f;  // seconds
    bool _withBooster = false;         // only at pieces that turn into a booster
    std::vector<Ref<PooledEffect>> _beams;
};

#pragma once
#include "Board/Changes/Changes.h"
#include "Gameplay/Launches/BoardDimmer.h"
#include "Gameplay/Pieces/Effects/PooledEffect.h"
#include "Gameplay/Visual/GridView.h"

// Shoots the beams of a disco, one after another, at the plain pieces that its launch takes. It is night meanwhile, and
// what a beam has reached shines.
class DiscoLaser : public Component
{
public:
    using LaunchPointer = std::shared_ptr<Core::LaunchChange>;
    using DestroyPointer = std::shared_ptr<Core::DestroyChange>;

    void PrepareLaser(GridView& grid, const PieceViewHandle& disco);
    Task<> PlayLaser(GridView& grid, LaunchPointer launch);  // all of them, between prepare and dispose
    Task<> PlayOneLaser(
        GridView& grid, LaunchPointer launch, DestroyPointer target);  // at once done when it is no target
    void Light(const PieceViewHandle& piece);
    void DisposeLaser();  // the beams fade

    void Created() override;
    void Destroyed() override { _beams.clear(); }
    void Fields(FieldList& f) override;

private:
    bool IsLaserValid(const GridView& grid, const Core::LaunchChange& launch, const Core::DestroyChange& target) const;

    float _delayBetweenLaser = 0.05f;  // seconds
    bool _withBooster = false;         // only at pieces that turn into a booster
    AssetRef<Template> _dimmerTemplate;
    Ref<BoardDimmer> _dimmer;
    std::vector<Ref<PooledEffect>> _beams;
};

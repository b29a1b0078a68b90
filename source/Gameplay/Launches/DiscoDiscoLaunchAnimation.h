#pragma once
#include "Gameplay/Launches/BlastLaunchAnimation.h"

// Two discos fly to the middle of the board in the dark; the light comes back from there, and everything goes.
class DiscoDiscoLaunchAnimation : public BlastLaunchAnimation
{
public:
    void Fields(FieldList& f) override;

protected:
    int* Count() const override;
    Vector2 GetCentre(const GridView& grid, const Core::LaunchChange& launch) const override;
    Task<> GetReady(GridView& grid, LaunchPointer launch, PieceViewHandle booster) const override;

private:
    AssetRef<Template> _dimmer;
};

#pragma once
#include "Engine/Data/Random.h"
#include "Engine/Scene/Template.h"
#include "Gameplay/Merge/MergeMessages.h"

// Flies a light along a bent way for each NeedTrailItem. Its object's scale is that of a cell.
class MergeTrailController : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_endGameTrail); }

private:
    Task<> PlayCurveMove(NeedTrailItem flight);

    AssetRef<Template> _endGameTrail;
    Service<Random> _random;
    Service<Topic<NeedTrailItem>> _needTrail;
};

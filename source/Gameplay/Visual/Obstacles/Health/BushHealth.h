#pragma once
#include "Gameplay/Pieces/Health/ChangableOnHealth.h"
#include "Gameplay/Visual/Obstacles/Health/HealthClips.h"

// A figure that changes into another state with each hit, and sways in it.
class BushHealth : public ChangableOnHealth
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnHealthChange(int health) override;

    Ref<Skeleton> _bushSkeletonAnimation;
    std::vector<AnimData> _BushAnimList;  // from the full health down
    HealthClips _clips;
};

#pragma once
#include "Gameplay/Visual/Obstacles/DeactiveAfterInitGoal.h"
#include "Gameplay/Visual/Obstacles/Health/HealthClips.h"

// Shows how full a grape box is, and shuts it when the goal needs nothing more from it.
class GrapeBoxHealth : public DeactivateAfterInitGoalHandler
{
public:
    void Deactivate() override;

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void UpdateHealth(int health);

    Ref<Skeleton> _skeletonAnimation;
    std::vector<AnimData> _AnimList;  // from the full health down
    AnimData DeActiveAnim;
    HealthClips _clips;
    bool _deActive = false;  // until the view serves another piece
};

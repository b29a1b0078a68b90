#pragma once
#include "Engine/Scene/Scene.h"

class Skeleton;

// Plays clips of a figure one after the other. Of several, the last one loops.
class SpineAnimationPlanner : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<Skeleton> _skeletonAnimation;  // none: the one on its own object
    std::vector<std::string> _anims;
};

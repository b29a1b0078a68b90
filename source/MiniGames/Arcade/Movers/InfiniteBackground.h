#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class Sprite;

// A ring of tiles that scrolls to the left with a run. One tile leads and the others are laid out behind it, so that
// no gap can open between them. The lead goes to the back half its width left of where the first lead stood.
class InfiniteBackground : public Component
{
public:
    float Speed = 1;  // units a second, before the run's speed factor
    Ease Curve = Linear;
    std::vector<Ref<Sprite>> Items;  // from left to right, but the leftmost last

    void Started() override;
    void Fields(FieldList& f) override;

private:
    void Begin();
    void MoveLead(size_t lead);
    void LayOutFollowers();
    void SetTimeScale(float scale);

    Motion _motion;
    size_t _lead = 0;
    float _endX = 0, _timeScale = 1;
};

#pragma once
#include "Engine/Motion/Skeleton.h"
#include "Engine/Tasks/Loop.h"

class Random;

// A toy bird on a shelf: it plays its clips in any order, and flinches when the shelf is hit.
class ShelfBirdAnim : public Component
{
public:
    void PlayHitAnim();

    void OnEnabled() override;
    void OnDisabled() override { _cts.Cancel(); }
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override { a("PlayHitAnim", &ShelfBirdAnim::PlayHitAnim); }

private:
    struct BirdAnimData
    {
        std::string Clip;
        Vector2 TimeRange;  // least and most seconds until the next one
        bool Loop = false;
        void Fields(auto& f) { f("Clip", Clip)("TimeRange", TimeRange)("Loop", Loop); }
    };
    CancelToken Interrupt();
    Task<> PlayIdleAnim(CancelToken token);
    Task<> PlayHitThenIdle(CancelToken token);
    Task<> PlayAnimInternal(BirdAnimData entry, CancelToken token);

    Ref<Skeleton> _birdSkeleton;
    std::vector<BirdAnimData> _birdAnimsData;
    BirdAnimData _birdHitAnim;
    Service<::Random> _random;
    CancelSource _cts;
};

#pragma once
#include "Engine/Motion/Skeleton.h"
#include "Engine/Tasks/Loop.h"

class Random;

// A bird that waits on the board: it plays its clips in turn, beginning with any, so that no two move alike.
class BirdIdleAnim : public Component
{
public:
    void OnEnabled() override;
    void OnDisabled() override { _cts.Cancel(); }
    void Fields(FieldList& f) override { f.FIELDS(_birdSkeleton, _birdAnimsData); }

private:
    struct BirdAnimData
    {
        std::string Clip;
        float Time = 0;  // seconds until the next one
        void Fields(auto& f) { f("Clip", Clip)("Time", Time); }
    };
    Task<> PlayAnim(CancelToken token);

    Ref<Skeleton> _birdSkeleton;
    std::vector<BirdAnimData> _birdAnimsData;
    Service<::Random> _random;
    CancelSource _cts;
};

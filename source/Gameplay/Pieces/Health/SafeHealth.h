#pragma once
#include "Engine/Motion/Skeleton.h"
#include "Gameplay/Pieces/Health/ChangableOnHealth.h"

// A looping clip of a figure for each health, the first for the full one.
class SafeHealth : public ChangableOnHealth
{
public:
    void Fields(FieldList& f) override;

private:
    void OnHealthChange(int health) override;
    struct SafeAnimData
    {
        std::string IdleAnim;
        void Fields(auto& f) { f("IdleAnim", IdleAnim); }
    };
    std::vector<SafeAnimData> SafeAnimDatas;
    Ref<Skeleton> _safeSkeletonAnimation;
};

class BeeNestHealth : public SafeHealth
{};

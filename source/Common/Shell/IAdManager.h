#pragma once
#include "Engine/Tasks/Task.h"

enum class AdPlacement : uint8_t { OutOfMove, Merge };

// Adverts that the player chooses to watch for a reward. A game without them has no such service.
class IAdManager
{
public:
    virtual ~IAdManager() = default;
    virtual bool IsReady() = 0;
    virtual Task<bool> ShowRewardedAd(AdPlacement placement) = 0;  // whether the reward was earned
};

#pragma once
#include "Engine/Motion/Skeleton.h"
#include "Engine/Tasks/Loop.h"

// How a figure enters a state and rests in it.
struct AnimData
{
    std::string IdleAnim;   // loops
    std::string StartAnim;  // once, before it; may be empty
    float StartTime = 0;    // seconds from the one to the other
    void Fields(auto& f) { f("IdleAnim", IdleAnim)("StartAnim", StartAnim)("StartTime", StartTime); }
};

// Plays the states of one figure. A new state cancels the one that is still being entered.
class HealthClips
{
public:
    // The first entry stands for the full health, the last for health 1. Other healths play nothing.
    void PlayForHealth(Skeleton& figure, const std::vector<AnimData>& entries, int health);
    void Play(Skeleton& figure, const AnimData& state);
    void Cancel();

private:
    CancelSource _entering;
};

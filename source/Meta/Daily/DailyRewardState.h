#pragma once
#include <cstdint>

// Of the reward as a whole, and of each of its days.
enum class DailyRewardState : int32_t {
    Ready,    // it may be claimed
    Claimed,  // the reward: a short while ago
    Timer,    // it is still to come
};

// The state of one day, from 0, of a track on which so many days have been claimed.
constexpr DailyRewardState StateOfDay(int day, int claimedDays, DailyRewardState reward)
{
    const bool isDue = reward == DailyRewardState::Ready;
    const bool hasJustEnded = claimedDays == 0 && !isDue;  // the next round begins tomorrow: show the finished one
    if (hasJustEnded || day < claimedDays) return DailyRewardState::Claimed;
    return isDue && day == claimedDays ? DailyRewardState::Ready : DailyRewardState::Timer;
}

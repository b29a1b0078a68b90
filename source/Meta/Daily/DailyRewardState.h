#pragma once
#include <cstdint>

// Of the reward as a whole, and of each of its days.
enum class DailyRewardState : int32_t {
    Ready,    // it may be claimed
    Claimed,  // the reward: a short while ago
    Timer,    // it is still to come
};

// The next round begins tomorrow, and until then the finished one is shown.
constexpr bool HasJustEnded(int claimedDays, DailyRewardState reward)
{
    return claimedDays == 0 && reward != DailyRewardState::Ready;
}

// The state of one day, from 0, of a track on which so many days have been claimed.
constexpr DailyRewardState StateOfDay(int day, int claimedDays, DailyRewardState reward)
{
    const bool isDue = reward == DailyRewardState::Ready;
    if (HasJustEnded(claimedDays, reward) || day < claimedDays) return DailyRewardState::Claimed;
    return isDue && day == claimedDays ? DailyRewardState::Ready : DailyRewardState::Timer;
}

#pragma once
#include <string>

class FieldList;

// How fast and how generous a flight is. The operators' record "FlappyKing" may replace any of it.
struct FlappyConfig
{
    float StartTimeScale = 1, MaxTimeScale = 5;  // speed factors
    float IncreaseTimeScaleDuration = 120;       // seconds of tween time, which the factor itself hurries
    int BoosterRarity = 14;                      // the booster comes with this obstacle of a run
    int CoinRarity = -3;                         // a gap holds from so many to MostCoins coins; none below 1

    static constexpr int MostCoins = 2;
    static FlappyConfig Read(const std::string& json);  // throws BadData; brings wild numbers into a playable range
    void Fields(FieldList& f);
};

#include "MiniGames/Flappy/FlappyConfig.h"
#include "Engine/Data/Fields.h"
#include <algorithm>
#include <optional>

void FlappyConfig::Fields(FieldList& f)
{
    f("StartTimeScale", StartTimeScale)("MaxTimeScale", MaxTimeScale);
    f("IncreaseTimeScaleDuration", IncreaseTimeScaleDuration)("BoosterRarity", BoosterRarity)("CoinRarity", CoinRarity);
}

FlappyConfig FlappyConfig::Read(const std::string& json)
{
    constexpr float Slowest = 0.1f, Fastest = 8;  // any faster, and columns jump over the bird between two frames
    constexpr float ShortestRise = 1;             // second: none would mean full speed from the first metre on
    std::optional<FlappyConfig> record;
    FromJson(record, json);
    FlappyConfig config = record.value_or(FlappyConfig{});
    config.StartTimeScale = std::clamp(config.StartTimeScale, Slowest, Fastest);
    config.MaxTimeScale = std::clamp(config.MaxTimeScale, Slowest, Fastest);
    config.IncreaseTimeScaleDuration = std::max(config.IncreaseTimeScaleDuration, ShortestRise);
    config.CoinRarity = std::min(config.CoinRarity, MostCoins);
    return config;
}

#pragma once
#include "Board/Level/LevelTopics.h"
#include "Board/Utility/Random.h"
#include "Engine/Services/Topic.h"

namespace Core
{
// The level's generator. It announces each new seed, for the generators that are derived from it.
class LogicRandom : public Random
{
public:
    LogicRandom(int seed, Topic<OnRandomSeedUpdated>& seeded) : Random(seed), _seeded(seeded) {}

    void ChangeSeed(int seed) override
    {
        SetSeed(seed);
        _seeded.Publish();
    }

private:
    Topic<OnRandomSeedUpdated>& _seeded;
};
}  // namespace Core

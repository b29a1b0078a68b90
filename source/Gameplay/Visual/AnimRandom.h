#pragma once
#include "Gameplay/Core/Utility/Random.h"

// For what the board view chooses by chance: the board model's own sequence is never touched.
class AnimRandom : public Core::Random
{
public:
    AnimRandom() = default;  // from a seed that nobody can repeat
    explicit AnimRandom(int levelSeed) : Core::Random(levelSeed + 10) {}
};

#pragma once
#include "Board/Utility/Random.h"

namespace Core
{
// For what the board view chooses by chance: the board model's own sequence is never touched.
class AnimRandom : public Random
{
public:
    AnimRandom() = default;  // from a seed that nobody can repeat
    explicit AnimRandom(int levelSeed) { ChangeLevel(levelSeed); }
    void ChangeLevel(int levelSeed) { SetSeed(levelSeed + 10); }
};
}  // namespace Core

#pragma once
#include "Engine/Data/Names.h"

// The mini-games, as level offers and episodes name them. Configuration records carry the numbers.
enum class MiniGameNames : uint8_t {
    Milkshake,
    Flappy,
    FindMatch,
    FruitKnife,
    JumpUp,
    JumpUpDirection,
    PatternRepeater,
    RatCatcher,
    SaveBird,
    Bakery
};
const NameTable& NamesOf(MiniGameNames);

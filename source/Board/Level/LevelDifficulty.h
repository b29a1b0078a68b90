#pragma once
#include "Board/Pieces/PieceId.h"  // gives the enumeration its names

namespace Core
{

enum class LevelDifficulty : uint8_t { Easy, Hard, SuperHard };

}  // namespace Core

#pragma once
#include "Board/Pieces/PieceId.h"
#include "Board/Utility/AnimRandom.h"

namespace Core
{
// The pieces that the boosters become that are taken into a level. Whether a "Rocket" lies or stands is drawn.
std::vector<PieceId> ConvertBoosters(const std::vector<std::string>& names, AnimRandom& random);
}  // namespace Core

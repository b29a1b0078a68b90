#pragma once
#include "Gameplay/Core/GridData.h"

namespace Core
{
class BoosterLauncher
{
public:
    LaunchChange* Launch(PieceData& piece, PieceData* other = nullptr);        // null when nothing was launched
};
}  // namespace Core

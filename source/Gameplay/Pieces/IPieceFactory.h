#pragma once
#include "Gameplay/Pieces/PieceView.h"

// Hands out piece views, already told which piece they show. They go back by Owner().Dispose().
class IPieceFactory
{
public:
    virtual ~IPieceFactory() = default;
    virtual PieceView& Create(Core::PieceId id, Core::PieceInstanceId uniqueId) = 0;
};

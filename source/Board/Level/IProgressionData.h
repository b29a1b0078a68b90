#pragma once
#include "Board/Pieces/PieceId.h"
#include <string>
#include <vector>

namespace Core
{

// Who keeps the record of a level.
class IProgressionData
{
public:
    virtual ~IProgressionData() = default;
    virtual void OnLevelStarted(const std::string& /*levelId*/, const std::string& /*levelName*/) {}
    virtual void BoostersOnStart(const std::vector<std::string>& /*boosters*/) {}
    virtual void OnExtraMovesBuyed() {}
    virtual void OnPowerUpUsed(PowerUpType) {}
};

}  // namespace Core

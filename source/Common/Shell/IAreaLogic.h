#pragma once

// The areas that the player's levels belong to. A game without them has no such service.
class IAreaLogic
{
public:
    virtual ~IAreaLogic() = default;
    virtual bool HasMergePrizeAt(int level) const = 0;  // in the episode that is played now
};

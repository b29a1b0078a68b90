#pragma once

// The timed event that counts pieces made in levels. A game without events has no such service.
class IMadnessLogic
{
public:
    static constexpr int UnlockLevel = 28;

    virtual ~IMadnessLogic() = default;
    virtual bool IsPropellerMadnessActive() const = 0;
    virtual bool IsBookOfTreasureActive() const = 0;
};

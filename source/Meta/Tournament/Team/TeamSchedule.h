#pragma once
#include "Meta/Tournament/Parts/TournamentPeriod.h"

// Where the player stands in a weekly tournament of teams. The team chest and the team battle each have their rules.
class TeamSchedule
{
public:
    virtual ~TeamSchedule() = default;

    virtual TournamentPeriod Period() const = 0;  // the one that the widget shows
    virtual bool IsPending() const = 0;           // that period is over, and the player is not done with it
    virtual bool IsDue() const = 0;               // its page opens by itself

    virtual void MarkEntered(int64_t time) = 0;  // with a win that was made by then
    virtual void MarkFinished(int64_t end) = 0;  // with the period that ended then; a later one may be running by now
};

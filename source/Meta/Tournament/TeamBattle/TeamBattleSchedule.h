#pragma once
#include "Engine/Services/Service.h"
#include "Meta/Tournament/Team/TeamSchedule.h"

class TeamsTournamentTime;
class TournamentMarks;

// The team battle follows the calendar, and waits after its end only for a player who took part. A service of the menu.
class TeamBattleSchedule : public TeamSchedule
{
public:
    TournamentPeriod Period() const override;  // between two battles, the last
    bool IsPending() const override;
    bool IsDue() const override;

    void MarkEntered(int64_t time) override;
    void MarkFinished(int64_t end) override;

private:
    int64_t FinishedTime() const;

    Service<TournamentMarks> _marks;
    Service<TeamsTournamentTime> _calendar;
};

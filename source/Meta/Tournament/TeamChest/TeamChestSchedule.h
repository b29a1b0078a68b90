#pragma once
#include "Engine/Services/Service.h"
#include "Meta/Tournament/Team/TeamSchedule.h"

class InTeamTournamentTime;
class MyTeam;
class TournamentMarks;

// The team chest follows the period that the server last named, and the calendar only without one. Every member of a
// team takes part, with a win or without. A service of the menu.
class TeamChestSchedule : public TeamSchedule
{
public:
    TournamentPeriod Period() const override;
    bool IsPending() const override;
    int64_t LastEnd() const;  // of the period that runs, or else of the last one
    bool HasResult() const;   // the last period is over, and a member of a team has not seen how it ended
    bool IsDue() const override;
    bool IsOutdated() const;         // a newer period has begun since the server was asked
    bool NeedsIntroduction() const;  // the player has neither read it nor won a level in this period

    void MarkEntered(int64_t time) override;
    void MarkFinished(int64_t end) override;

private:
    int64_t FinishedTime() const;

    Service<TournamentMarks> _marks;
    Service<InTeamTournamentTime> _calendar;
    Service<MyTeam> _myTeam;
};

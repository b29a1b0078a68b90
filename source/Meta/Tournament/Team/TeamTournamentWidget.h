#pragma once
#include "Meta/Tournament/Parts/TournamentWidget.h"

class LevelTournamentDef;
class MyTeam;
class TeamSchedule;
struct DoneTeamUpdate;
struct LevelResults;

// The widget of a tournament of teams: there only while a period runs or waits for its claim.
class TeamTournamentWidget : public TournamentWidget
{
public:
    void Created() override;

protected:
    // Answers whether the widget is shown and unlocked. It opens when so many levels are won.
    bool ShowSchedule(TeamSchedule& schedule, int unlockLevel);
    bool UserHasTeam() const;
    bool KnowsPlayer() const override;  // the team is read anew at each start, which takes its time

private:
    Task<> CountDown(int64_t end);  // then it goes, unless the player has a part in the result

    Service<MyTeam> _myTeam;
    Service<LevelResults> _levelResults;
    Service<LevelTournamentDef> _levelTournamentDef;
    Service<Topic<DoneTeamUpdate>> _teamUpdates;
};

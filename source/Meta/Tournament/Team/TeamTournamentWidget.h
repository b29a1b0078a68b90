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
    void Init(MyTeam& myTeam, LevelResults& levelResults, LevelTournamentDef& levelTournamentDef,
        Topic<DoneTeamUpdate>& teamUpdates);

protected:
    // Answers whether the widget is shown and unlocked. It opens when so many levels are won.
    bool ShowSchedule(TeamSchedule& schedule, int unlockLevel);
    bool UserHasTeam() const;
    bool KnowsPlayer() const override;  // the team is read anew at each start, which takes its time

private:
    MyTeam* _myTeam = nullptr;
    LevelResults* _levelResults = nullptr;
    LevelTournamentDef* _levelTournamentDef = nullptr;
};

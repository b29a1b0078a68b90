#pragma once
#include "Common/ShellMessages.h"

// What the features of the menu ask of each other. One class writes each field; the record lives in the project's
// scope.
struct MenuState
{
    bool IsLevelTournamentActive = false;
    bool IsInTeamTournamentActive = false;
    bool IsTeamsTournamentActive = false;
    bool IsZestlePassActive = false;
    int ActiveTab = HomeTabIndex;
};

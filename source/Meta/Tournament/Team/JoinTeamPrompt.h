#pragma once
#include "Meta/Tournament/Parts/TournamentPrompt.h"

struct SwitchTabIndex;

// Stands in for a tournament of teams while the player has none, and leads to the team tab.
class JoinTeamPrompt : public TournamentPrompt
{
    Task<> Proceed() override;

    Service<Topic<SwitchTabIndex>> _switchTab;
};

#pragma once

#include "Meta/Tournament/Parts/TournamentPrompt.h"

struct SwitchTabIndex;

// Stands in for a tournament of teams while the player has none, and leads to the team tab.
class JoinTeamPrompt : public TournamentPrompt
{
public:
    void Init(Topic<SwitchTabIndex>& switchTab) { _switchTab = &switchTab; }

private:
    Task<> Proceed() override;

    Topic<SwitchTabIndex>* _switchTab = nullptr;
};

#pragma once
#include "Meta/Tournament/Parts/TournamentDialog.h"

// The page of the royal league. Its body is a RoyalLeagueLeaderboard.
class RoyalLeagueDialog : public TournamentDialog
{
public:
    using Factory = SpawnableFactoryAsync<RoyalLeagueDialog>;
};

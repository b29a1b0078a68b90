#pragma once
#include "Meta/Tournament/Parts/TournamentDialog.h"

// The page of the level tournament. Its body is a TournamentLeaderboard.
class LevelTournamentDialog : public TournamentDialog
{
public:
    using Factory = SpawnableFactoryAsync<LevelTournamentDialog>;
};

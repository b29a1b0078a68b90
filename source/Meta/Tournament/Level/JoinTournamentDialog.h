#pragma once
#include "Common/Menu/Doors.h"
#include "Meta/Tournament/Parts/TournamentPrompt.h"

class TournamentTime;

// Sends a player who is in no level tournament to the next level: winning it is the way in.
class JoinTournamentDialog : public TournamentPrompt
{
public:
    using Factory = SpawnableFactoryAsync<JoinTournamentDialog>;

private:
    TournamentPeriod Period() const override;
    Task<> Proceed() override;

    Service<TournamentTime> _tournamentTime;
    Service<PlayDoor> _playDoor;
};

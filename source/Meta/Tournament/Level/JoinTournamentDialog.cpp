#include "Meta/Tournament/Level/JoinTournamentDialog.h"

#include "Framework/Tournament/TournamentTimes.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

TournamentPeriod JoinTournamentDialog::Period() const { return {.End = _tournamentTime->GetEndTs(Marks->Now())}; }

Task<> JoinTournamentDialog::Proceed() { co_await _playDoor->Create(); }

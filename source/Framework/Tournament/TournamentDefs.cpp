#include "Framework/Tournament/TournamentDefs.h"
#include "Engine/Data/Fields.h"

void LevelTournamentDef::Fields(FieldList& f)
{
    f("UnlockLevel", _unlockLevel)("PlayersCount", _playersCount);
    f("LevelsPerSegment", _levelsPerSegment)("Prizes", _prizes, Replace);
}
void InTeamTournamentStep::Fields(FieldList& f) { f("Steps", Steps); }
void InTeamTournamentPrize::Fields(FieldList& f) { f("UnlockScore", UnlockScore)("Prizes", Prizes); }
void InTeamTournamentDef::Fields(FieldList& f)
{
    f("UnlockLevel", UnlockLevel)("ScoreSteps", ScoreSteps, Replace)("Prizes", Prizes, Replace);
    f("TopPlayerPrizes", TopPlayerPrizes, Replace);
}
void TeamsTournamentDef::Fields(FieldList& f)
{
    f("UnlockLevel", UnlockLevel)("TeamsCount", TeamsCount)("TopTeamPrizes", TopTeamPrizes, Replace);
    f("TopPlayerPrizes", TopPlayerPrizes, Replace);
}
void RoyalLeagueDef::Fields(FieldList& f)
{
    f("PlayersCount", _playersCount)("Prizes1", _prizes1, Replace)("Prizes2", _prizes2, Replace);
}

#include "Framework/Tournament/TournamentAnswers.h"

void LevelTournamentDTO::Fields(FieldList& f) { f("Records", RecordsDto)("EndTs", EndTs)("Id", Id); }
void InTeamTournamentDTO::Fields(FieldList& f)
{
    f("Records", RecordsDto)("EndTs", EndTs)("StartTs", StartTs)("Id", Id)("Score", Score)("MaxScore", MaxScore);
    f("TeamData", TeamData)("ChestsState", ChestsState);
}
void TeamsTournamentDTO::Fields(FieldList& f)
{
    f("TeamRecords", TeamRecords)("EndTs", EndTs)("StartTs", StartTs)("Id", Id)("UserRecords", UserRecords);
    f("TeamData", TeamData)("Score", Score)("LastClaimTs", LastClaimTs);
}
void RoyalLeagueDTO::Fields(FieldList& f)
{
    f("Records", RecordsDto)("EndTs", EndTs)("Id", Id)("PrizeType", PrizeType);
    f("UnlockLevel", UnlockLevel)("MaxLevel", MaxLevel);
    f("PrizeClaimed", PrizeClaimed);
}
void MyTeamTournamentDTO::Fields(FieldList& f)
{
    f("Records", RecordsDto)("EndTs", EndTs)("StartTs", StartTs)("Id", Id)("Score", Score)("TeamData", TeamData);
}

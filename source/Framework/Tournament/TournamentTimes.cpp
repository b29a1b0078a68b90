#include "Framework/Tournament/TournamentTimes.h"
#include "Engine/Data/Fields.h"

int64_t TournamentTime::GetEndTs(int64_t nowTime)
{
    Index = _firstIndex;
    if (nowTime < _firstEndTs) return _firstEndTs;
    if (Index < 0 || Index > 2) Index = 2;  // the next is the first
    const int64_t left = int64_t((uint64_t(nowTime) - uint64_t(_firstEndTs)) % uint64_t(Week));
    int64_t end = AddCapped(nowTime, -left);  // whole weeks end with the same index
    while (end <= nowTime && end < INT64_MAX)
    {
        Index = (Index + 1) % 3;
        end = AddCapped(end, Index == 2 ? 3 * Day : 2 * Day);
    }
    return end;
}

void TournamentTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("EndTs", _firstEndTs)("Index", _firstIndex);
}
void InTeamTournamentTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("StartTs", StartTs)("EndTs", EndTs);
}
void TeamsTournamentTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("StartTs", StartTs)("EndTs", EndTs);
}
void RoyalLeagueTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("EndTs", _endTs)("UnlockLevel", _unlockLevel);
}

#include "Framework/Tournament/TournamentTimes.h"
#include "Engine/Data/Fields.h"

int64_t TournamentTime::GetEndTs(int64_t nowTime)
{
    if (nowTime < _endTs) return _endTs;
    if (Index < 0 || Index > 2) Index = 2;  // the next is the first
    int64_t left = int64_t((uint64_t(nowTime) - uint64_t(_endTs)) % uint64_t(Week));
    _endTs = AddCapped(nowTime, -left);  // whole weeks end with the same index
    while (_endTs <= nowTime && _endTs < INT64_MAX)
    {
        Index = (Index + 1) % 3;
        _endTs = AddCapped(_endTs, Index == 2 ? 3 * Day : 2 * Day);
    }
    return _endTs;
}

void TournamentTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("EndTs", _endTs)("Index", Index);
}
void InTeamTournamentTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("StartTs", _period.StartTs)("EndTs", _period.EndTs);
}
void TeamsTournamentTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("StartTs", _period.StartTs)("EndTs", _period.EndTs);
}
void RoyalLeagueTime::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("EndTs", _endTs)("UnlockLevel", _unlockLevel);
}

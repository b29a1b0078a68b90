#include "Framework/Tournament/Leaderboard.h"

void LeaderboardRecord::Fields(FieldList& f)
{
    f("UserData", UserData)("Rank", Rank)("Score", Score)("SubScore", SubScore);
}
void LeaderboardRecordsDTO::Fields(FieldList& f)
{
    f("Records", Records)("PreviousCursor", PreviousCursor)("NextCursor", NextCursor);
}
void TeamLeaderboardRecord::Fields(FieldList& f)
{
    f("Id", Id)("Name", Name)("Avatar", Avatar)("Capacity", Capacity)("Rank", Rank)("Score", Score);
}
void TeamLeaderboardRecordsDTO::Fields(FieldList& f)
{
    f("Records", Records)("PreviousCursor", PreviousCursor)("NextCursor", NextCursor);
}
void RequestRecordsDTO::Fields(FieldList& f)
{
    f("LeaderboardId", LeaderboardId)("Limit", Limit)("Cursor", Cursor)("OwnersId", OwnersId);
}
void CreateLeaderboardDTO::Fields(FieldList& f)
{
    f("Id", Id)("Authoritative", Authoritative)("Operator", Operator);
    f("Sort", Sort)("Reset", Reset)("Metadata", Metadata);
}

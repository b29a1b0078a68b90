#pragma once
#include "Framework/Users/UserHeader.h"

// The two rankings that every server has.
inline constexpr char PlayersBoardId[] = "Level_Leaderboard", TeamsBoardId[] = "Team_Leaderboard";

struct LeaderboardRecord
{
    UserHeader UserData;
    int32_t Rank = 0, Score = 0, SubScore = 0;
    void Fields(FieldList& f);
};

struct LeaderboardRecordsDTO
{
    std::optional<std::vector<LeaderboardRecord>> Records;  // none: the answer has no list
    std::string PreviousCursor, NextCursor;
    void Fields(FieldList& f);
};

struct TeamLeaderboardRecord
{
    std::string Id, Name, Avatar;
    std::string Capacity;
    int32_t Rank = 0, Score = 0;
    void Fields(FieldList& f);
};

struct TeamLeaderboardRecordsDTO
{
    std::optional<std::vector<TeamLeaderboardRecord>> Records;  // none: the answer has no list
    std::string PreviousCursor, NextCursor;
    void Fields(FieldList& f);
};

// In requests an unset text or list is null.
struct RequestRecordsDTO
{
    std::optional<std::string> LeaderboardId;
    int32_t Limit = 0;
    std::optional<std::string> Cursor;
    std::optional<std::vector<std::string>> OwnersId;
    void Fields(FieldList& f);
};

struct CreateLeaderboardDTO
{
    std::optional<std::string> Id;
    bool Authoritative = false;
    std::optional<std::string> Operator, Sort, Reset;
    std::optional<::Metadata> Metadata;
    void Fields(FieldList& f);
};

#pragma once
#include "Framework/Teams/TeamData.h"

// What the team operations of the server take. An unset text is null.

inline constexpr int TeamPrice = 100;  // coins, which the server takes as it makes the team

struct CreateTeamDTO
{
    std::optional<std::string> Logo, Name, Description;
    ::TeamType TeamType = ::TeamType::Open;
    int32_t RequiredLevel = 0;
    void Fields(FieldList& f);
};

struct UpdateTeamDTO
{
    std::optional<std::string> Id, Logo, Name, Description;
    ::TeamType TeamType = ::TeamType::Open;
    int32_t RequiredLevel = 0;
    void Fields(FieldList& f);
};

// −1 and an empty text are no condition.
struct SearchTeamDTO
{
    std::string Name;
    int32_t UnlockLevel = -1;
    TeamType OpenState = TeamType::Unspecified;
    int32_t MaxUserCount = -1;
    std::string LangTag;
    int32_t Limit = -1;
    void Fields(FieldList& f);
};

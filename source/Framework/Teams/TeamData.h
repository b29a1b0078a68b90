#pragma once
#include "Framework/Users/UserHeader.h"

enum class TeamType { Unspecified = -1, Open, Closed };
enum class TeamRole { Leader, CoLeader, Member, JoinRequest };  // the lower the higher

class TeamMember : public UserProfile
{
public:
    TeamRole Role = TeamRole::Leader;

    int32_t GetHelps() const;  // gifts and donations given
    void Fields(FieldList& f);
};

class TeamData
{
public:
    std::string Id, Name, Description, Logo;
    TeamType Type = TeamType::Open;
    int32_t MemberCount = 0, MaximumMembers = 0;
    ::Metadata Metadata;
    std::vector<TeamMember> Members;

    const TeamMember* FindMember(std::string_view userId) const;
    TeamMember* FindMember(std::string_view userId);
    int32_t GetRequiredLevel() const;
    int32_t GetActivity() const;
    int32_t GetScore() const;  // levels and crowns of all members; who only asks to join does not count
    void Clear();              // keeps the type and the counts
    std::string ToString() const;
    void Fields(FieldList& f);
};

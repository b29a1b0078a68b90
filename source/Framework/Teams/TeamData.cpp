#include "Framework/Teams/TeamData.h"
#include "Framework/Utility/AddCapped.h"
#include <algorithm>
#include <utility>

// Extras of the server may be numbers or their text; anything else counts as absent.
static int32_t NumberOf(const Json* value)
{
    try
    {
        return value ? FromJson<int32_t>(*value) : 0;
    }
    catch (const BadData&)
    {
        return 0;
    }
}

static const Json* Find(const Metadata& metadata, std::string_view key)
{
    auto found = metadata.find(key);
    return found == metadata.end() ? nullptr : &found->second;
}

int32_t TeamMember::GetHelps() const
{
    int32_t helps = 0;
    for (const char* kind : {"Gift", "Donate"})
        if (const Json* given = FindMetaData(kind))
            for (const auto& [id, count] : given->Members()) helps = AddCapped(helps, NumberOf(&count));
    return helps;
}

void TeamMember::Fields(FieldList& f)
{
    UserProfile::Fields(f);
    f("Role", Role);
}

const TeamMember* TeamData::FindMember(std::string_view userId) const
{
    auto found = std::ranges::find_if(Members, [&](const TeamMember& member) { return member.Id == userId; });
    return found == Members.end() ? nullptr : &*found;
}

TeamMember* TeamData::FindMember(std::string_view userId)
{
    return const_cast<TeamMember*>(std::as_const(*this).FindMember(userId));
}

int32_t TeamData::GetRequiredLevel() const { return NumberOf(Find(Metadata, "RequiredLevel")); }
int32_t TeamData::GetActivity() const { return NumberOf(Find(Metadata, "Activity")); }

int32_t TeamData::GetScore() const
{
    int32_t score = 0;
    for (const TeamMember& member : Members)
        if (member.Role != TeamRole::JoinRequest)
            score = AddCapped(AddCapped(AddCapped(score, member.GetLevel()), 1), member.GetCrown());
    return score;
}

void TeamData::Clear()
{
    for (std::string* text : {&Id, &Name, &Description, &Logo}) text->clear();
    Metadata.Clear();
    Members.clear();
}

std::string TeamData::ToString() const
{
    return Format("{0}: {1}, {2}: {3}, {4}: {5}, {6}: {7}, {8}: {9}, {10}: {11}, {12}: {13}, {14}: {15}, {16}: {17}",
        "Id", Id, "Name", Name, "Description", Description, "Logo", Logo, "Type", int(Type), "Metadata",
        Metadata.ToString(), "MemberCount", MemberCount, "MaximumMembers", MaximumMembers, "Members", Members.size());
}

void TeamData::Fields(FieldList& f)
{
    f("Id", Id)("Name", Name)("Description", Description)("Logo", Logo)("Type", Type)("MemberCount", MemberCount);
    f("MaximumMembers", MaximumMembers)("Metadata", Metadata)("Members", Members, Replace);
}

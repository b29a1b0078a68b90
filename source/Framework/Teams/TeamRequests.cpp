#include "Framework/Teams/TeamRequests.h"

void CreateTeamDTO::Fields(FieldList& f)
{
    f("Logo", Logo)("Name", Name)("Description", Description)("TeamType", TeamType)("RequiredLevel", RequiredLevel);
}
void UpdateTeamDTO::Fields(FieldList& f)
{
    f("Id", Id)("Logo", Logo)("Name", Name)("Description", Description);
    f("TeamType", TeamType)("RequiredLevel", RequiredLevel);
}
void SearchTeamDTO::Fields(FieldList& f)
{
    f("Name", Name)("UnlockLevel", UnlockLevel)("OpenState", OpenState)("MaxUserCount", MaxUserCount);
    f("LangTag", LangTag)("Limit", Limit);
}

#include "Meta/Friends/DismissedId.h"
#include "Engine/Data/Fields.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <algorithm>

static constexpr char DismissedIdsKey[] = "DismissedIdList";

DismissedId DismissedId::LoadDismissedId(const PlayerPrefsPro& preferences)
{
    try
    {
        return FromJson<DismissedId>(Json::Parse(preferences.GetString(DismissedIdsKey, "{}")));
    }
    catch (const BadData&)
    {
        return {};
    }
}

bool DismissedId::Contains(const std::string& id) const { return std::ranges::find(Ids, id) != Ids.end(); }

void DismissedId::AddId(const std::string& id, PlayerPrefsPro& preferences)
{
    if (Contains(id)) return;
    Ids.push_back(id);
    preferences.SetString(DismissedIdsKey, ToJson(*this));
    preferences.Save();
}

void DismissedId::Fields(FieldList& f) { f("Ids", Ids); }

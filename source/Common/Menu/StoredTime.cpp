#include "Common/Menu/StoredTime.h"

#include "Engine/Base/ParseNumber.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"

std::optional<int64_t> StoredTime(const MyProfile& profile, const std::string& metadataKey)
{
    const Json* entry = profile.Profile() ? profile.Profile()->FindMetaData(metadataKey) : nullptr;
    if (!entry) return std::nullopt;
    return ParseNumber(entry->IsText() ? entry->AsText() : entry->Text());
}

std::optional<int64_t> StoredTime(const PlayerPrefsPro& preferences, const std::string& key)
{
    return ParseNumber(preferences.GetString(key));
}

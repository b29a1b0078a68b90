#include "Common/Menu/StoredTime.h"

#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"

#include <charconv>

static std::optional<int64_t> ParseStoredTime(std::string_view text)
{
    int64_t time = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), time);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return time;
}

std::optional<int64_t> StoredTime(const MyProfile& profile, const std::string& metadataKey)
{
    const Json* entry = profile.Profile() ? profile.Profile()->FindMetaData(metadataKey) : nullptr;
    if (!entry) return std::nullopt;
    return ParseStoredTime(entry->IsText() ? entry->AsText() : entry->Text());
}

std::optional<int64_t> StoredTime(const PlayerPrefsPro& preferences, const std::string& key)
{
    return ParseStoredTime(preferences.GetString(key));
}

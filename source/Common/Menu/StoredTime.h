#pragma once
#include <cstdint>
#include <optional>
#include <string>

class MyProfile;
class PlayerPrefsPro;

// Unix seconds that are kept as a number or as text. None when the entry is missing, null or no whole number.
std::optional<int64_t> StoredTime(const MyProfile& profile, const std::string& metadataKey);
std::optional<int64_t> StoredTime(const PlayerPrefsPro& preferences, const std::string& key);

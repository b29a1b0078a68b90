#pragma once
#include <optional>
#include <string>
#include <string_view>

class PlayerPrefsPro;

// The cipher of the cache files: AES-256 in CBC mode. Key and IV are drawn anew for every text and stand in the
// preferences under the file's name, so the program itself holds no key.
class AESEncription
{
public:
    static std::string KeyEntry(const std::string& hashName) { return hashName + "-key"; }
    static std::string IvEntry(const std::string& hashName) { return hashName + "-iv"; }

    // Replaces key and IV in the preferences; saving those is left to the caller, who knows when the file is ready.
    static std::string Encrypt(std::string_view plainText, const std::string& hashName, PlayerPrefsPro& preferences);

    // None without key or IV; throws when they do not fit the bytes.
    static std::optional<std::string> Decrypt(
        std::string_view bytes, const std::string& hashName, const PlayerPrefsPro& preferences);
};

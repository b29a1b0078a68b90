#include "Framework/Cache/ObjectCache.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Json.h"
#include "Framework/Cache/AESEncription.h"
#include <array>
#include <openssl/evp.h>

namespace
{
// The keys of some files as they were, put back unless the save that replaces them succeeds.
class KeyBackup
{
public:
    explicit KeyBackup(PlayerPrefsPro& preferences) : _preferences(preferences) {}
    KeyBackup(const KeyBackup&) = delete;
    ~KeyBackup()
    {
        for (const auto& [entry, value] : _entries)
            value.empty() ? _preferences.DeleteKey(entry) : _preferences.SetString(entry, value);
    }

    void Add(const std::string& hashName)
    {
        for (const std::string& entry : {AESEncription::KeyEntry(hashName), AESEncription::IvEntry(hashName)})
            _entries.emplace_back(entry, _preferences.GetString(entry));
    }
    void Discard() { _entries.clear(); }

private:
    PlayerPrefsPro& _preferences;
    std::vector<std::pair<std::string, std::string>> _entries;
};
}  // namespace

ObjectCache::ObjectCache(Files& files, PlayerPrefsPro& preferences, DevelopmentBuild build)
    : _files(files), _preferences(preferences),
      _directoryPath(files.Data() / (build.Value ? "object-cache-dev" : "object-cache"))
{}

std::string ObjectCache::GetHashString(std::string_view text)
{
    std::array<unsigned char, 16> digest{};
    if (!EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not available");
    constexpr std::string_view Digits = "0123456789ABCDEF";
    std::string hash;
    for (unsigned char byte : digest) hash += {Digits[byte >> 4], Digits[byte & 15]};
    return hash;
}

Path ObjectCache::GetFilePath(const std::string& typeName) const
{
    return _directoryPath / (GetHashString(typeName) + ".kvo");
}

Path ObjectCache::StagedPath(const std::string& typeName) const { return GetFilePath(typeName) += ".next"; }
Path ObjectCache::PreviousPath(const std::string& typeName) const { return GetFilePath(typeName) += ".previous"; }

bool ObjectCache::HasKeys(const std::string& typeName) const
{
    return _preferences.HasKey(AESEncription::KeyEntry(GetHashString(typeName)));
}

bool ObjectCache::WasSaved(const std::string& typeName) const
{
    return HasKeys(typeName) || std::filesystem::exists(GetFilePath(typeName));
}

std::string ObjectCache::ReadFile(const std::string& typeName)
{
    std::optional<Bytes> bytes;
    try
    {
        FinishInterruptedSave(typeName);
        bytes = _files.Read(GetFilePath(typeName));
        if (!bytes && HasKeys(typeName)) Log::Warning("Cannot Read File: the cache of {0} is missing", typeName);
    }
    catch (const std::exception& error)
    {
        Log::Error("Cannot Read File: {0}", error.what());
    }
    try
    {
        return bytes ? AESEncription::Decrypt(*bytes, GetHashString(typeName), _preferences).value_or("") : "";
    }
    catch (const std::exception& error)
    {
        if (TakeIfKeysFit(PreviousPath(typeName), typeName)) return ReadFile(typeName);
        Log::Error("Cannot Decrypt: {0} ({1})", error.what(), typeName);
        return "";
    }
}

// A file that was left beside its predecessor counts if its keys reached the preferences.
void ObjectCache::FinishInterruptedSave(const std::string& typeName)
{
    const Path staged = StagedPath(typeName);
    if (!TakeIfKeysFit(staged, typeName)) _files.Delete(staged);
}

bool ObjectCache::TakeIfKeysFit(const Path& file, const std::string& typeName)
{
    const std::optional<Bytes> bytes = _files.Read(file);
    if (!bytes) return false;
    try
    {
        Json::Parse(AESEncription::Decrypt(*bytes, GetHashString(typeName), _preferences).value_or(""));
    }
    catch (const std::runtime_error&)
    {
        return false;
    }
    std::filesystem::rename(file, GetFilePath(typeName));
    return true;
}

void ObjectCache::SaveFiles(std::span<const File> files)
{
    KeyBackup oldKeys(_preferences);
    for (const File& file : files)
    {
        oldKeys.Add(GetHashString(file.TypeName));
        Stage(file);
    }
    if (!_preferences.SaveFrame()) throw std::runtime_error("Cannot Write File: the preferences");
    oldKeys.Discard();
    for (const File& file : files) Replace(file.TypeName);
}

// The old file stays beside the new one: its keys are in the preferences saved before, which are used when the latest
// are damaged.
void ObjectCache::Replace(const std::string& typeName)
{
    _files.KeepAs(PreviousPath(typeName), GetFilePath(typeName));
    std::filesystem::rename(StagedPath(typeName), GetFilePath(typeName));
}

void ObjectCache::Stage(const File& file)
{
    try
    {
        const Bytes bytes = AESEncription::Encrypt(file.Text, GetHashString(file.TypeName), _preferences);
        _files.Write(StagedPath(file.TypeName), bytes, Files::Flush::Later);
    }
    catch (const std::exception& error)
    {
        throw std::runtime_error("Cannot Write File: " + file.TypeName + " " + error.what());
    }
}

void ObjectCache::Delete() { _files.Delete(_directoryPath); }

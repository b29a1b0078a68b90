#pragma once
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Users/AvatarData.h"
#include <optional>

using Metadata = SDictionary<std::string, Json>;

// A player as others see them.
class UserHeader
{
public:
    std::string Id, Username, DisplayName, LangTag, Location;
    std::string AvatarURL;
    bool IsOnline = false;
    int64_t JoinDate = 0;  // Unix seconds; 0 or less is unknown
    ::Metadata Metadata;   // the server's extras

    AvatarData Avatar() const;
    void SetAvatar(std::optional<AvatarData> avatar);  // a remote picture is only marked; its address is AvatarURL
    const std::string& GetDisplayName() const { return DisplayName.empty() ? Username : DisplayName; }
    void Clear() { *this = {}; }
    void Fields(FieldList& f);

private:
    std::string _avatar;                            // as JSON text
    mutable std::optional<AvatarData> _avatarData;  // parsed once
};

class UserProfile : public UserHeader
{
public:
    int32_t EdgeCount = 0;  // friends, as the server counts them
    std::vector<BankItem> Collectibles;

    int32_t FindCollectible(std::string_view id) const;  // 0 when absent
    int32_t GetLevel() const { return FindCollectible(BankId::Level); }
    int32_t GetTutorialLevel() const { return FindCollectible(BankId::TutorialLevel); }
    int32_t GetCrown() const { return FindCollectible(BankId::Crown); }
    void AddMetaData(const std::string& key, Json value) { Metadata.insert_or_assign(key, std::move(value)); }
    const Json* FindMetaData(std::string_view key) const;
    void Clear() { *this = {}; }
    void Fields(FieldList& f);
};

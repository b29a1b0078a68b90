#include "Framework/Users/UserHeader.h"

AvatarData UserHeader::Avatar() const
{
    if (_avatar.empty()) return {};
    if (!_avatarData) _avatarData = AvatarData::FromString(_avatar, Id);
    AvatarData avatar = *_avatarData;
    avatar.UserId = Id;
    if (avatar.Type == AvatarType::URL) avatar.Avatar = AvatarURL;
    return avatar;
}

void UserHeader::SetAvatar(std::optional<AvatarData> avatar)
{
    if (avatar && avatar->Type == AvatarType::URL) avatar->Avatar.clear();
    _avatar = avatar ? avatar->ToString() : "";
    _avatarData = std::move(avatar);
}

void UserHeader::Fields(FieldList& f)
{
    _avatarData.reset();  // the text may be read anew
    f("Id", Id)("Username", Username)("DisplayName", DisplayName)("LangTag", LangTag)("Location", Location);
    f("Avatar", _avatar)("AvatarURL", AvatarURL)("IsOnline", IsOnline);
    f("JoinDate", JoinDate)("Metadata", Metadata);
}

int32_t UserProfile::FindCollectible(std::string_view id) const
{
    for (const BankItem& item : Collectibles)
        if (item.Id == id) return item.Value;
    return 0;
}

const Json* UserProfile::FindMetaData(std::string_view key) const
{
    auto found = Metadata.find(key);
    return found == Metadata.end() ? nullptr : &found->second;
}

void UserProfile::Fields(FieldList& f)
{
    UserHeader::Fields(f);
    f("EdgeCount", EdgeCount)("Collectibles", Collectibles, Replace);
}

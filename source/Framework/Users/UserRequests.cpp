#include "Framework/Users/UserRequests.h"

void UserHeadersDTO::Fields(FieldList& f) { f("Users", Users, Replace); }
void ChangeProfileDTO::Fields(FieldList& f)
{
    f("DisplayName", DisplayName)("Avatar", _avatar)("AvatarURL", _avatarURL);
}
void SearchUsersDTO::Fields(FieldList& f) { f("SearchPattern", SearchPattern)("Limit", Limit); }
void LinkResponseDTO::Fields(FieldList& f) { f("CustomId", CustomId)("Status", Status); }

AvatarData ChangeProfileDTO::Avatar() const
{
    AvatarData avatar = AvatarData::FromString(_avatar.value_or(""), "");
    if (avatar.Type == AvatarType::URL) avatar.Avatar = _avatarURL.value_or("");
    return avatar;
}

void ChangeProfileDTO::SetAvatar(AvatarData avatar)
{
    _avatarURL = avatar.Type == AvatarType::URL ? std::exchange(avatar.Avatar, "") : "";
    _avatar = avatar.ToString();
}

#include "Framework/Users/AvatarData.h"
#include "Engine/Data/Fields.h"

void AvatarData::Fields(FieldList& f) { f("a", Type)("b", Avatar)("c", Badge)("d", Style)("e", StyleExpireTs); }

std::string AvatarData::ToString() const { return ToJson(*this); }

AvatarData AvatarData::FromString(std::string_view text, std::string userId)
{
    AvatarData avatar;
    try
    {
        if (!text.empty()) FromJson(avatar, text);
    }
    catch (const BadData&)
    {}  // another player's text: they see a plain picture
    avatar.UserId = std::move(userId);
    return avatar;
}

#include "Meta/Profile/ShinyProfile.h"
#include "Common/Text/ShinyScrivo.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"

void ShinyProfile::Started()
{
    constexpr int64_t PreviewSeconds = 10 * 3600;
    const UserProfile* profile = _myProfile->Profile();
    if (!profile) return;
    AvatarData avatar = profile->Avatar();
    avatar.Style = Style::Shiny;
    avatar.StyleExpireTs = IOnlineTime::ConvertToUnixTimeHours(_onlineTime->UtcNowOffset() + PreviewSeconds);
    _userAvatar->SetPanel(avatar);
    ShinyScrivoExtension::SetText(*_txtName, profile->GetDisplayName(), avatar);
}

void ShinyProfile::Fields(FieldList& f) { f.FIELDS(_userAvatar, _txtName); }

#include "Meta/Widgets/Avatars/AvatarPanel.h"

#include "Engine/Scene/Scene.h"
#include "Framework/Time/IOnlineTime.h"
#include "Meta/Widgets/Avatars/AvatarList.h"

void AvatarPanel::SetPanel(const AvatarData& data)
{
    SetUserAvatar(data);
    SetUserBadge(data);
    SetBorderStyle(data);
}

Task<> AvatarPanel::LoadAvatar(AvatarData data)
{
    const CancelToken load = _load.Begin();
    const Task<Emblem> loading = _avatarList->GetAvatar(std::move(data));
    if (loading.IsPending()) _imgAvatar->Show(_avatarList->DefaultAvatar);

    const Emblem avatar = co_await loading;
    if (Exists() && !load.IsCancelled()) _imgAvatar->Show(avatar);
}

void AvatarPanel::SetUserBadge(const AvatarData& data)
{
    _imgBadge->Show(_avatarList->GetBadge(data.Badge));
    _imgBadge->Owner().SetActive(!data.Badge.empty());
}

void AvatarPanel::SetBorderStyle(const AvatarData& data)
{
    const int64_t expiry = IOnlineTime::ConvertToUnixTimeSeconds(data.StyleExpireTs);
    const bool isGolden = data.Style == Style::Shiny && expiry >= _onlineTime->UtcNowOffset();
    _goldenBorderObj->SetActive(isGolden);
    _normalBorderObj->SetActive(!isGolden);
}

void AvatarPanel::Fields(FieldList& f) { f.FIELDS(_imgAvatar, _imgBadge, _normalBorderObj, _goldenBorderObj); }

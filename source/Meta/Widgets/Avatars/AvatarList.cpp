#include "Meta/Widgets/Avatars/AvatarList.h"

#include "Engine/Data/EnumTable.h"
#include "Meta/Widgets/Avatars/ImageDownloader.h"

const NameTable& NamesOf(UnlockType) { return EnumTable<UnlockType>(); }

void AvatarDef::Fields(FieldList& f) { f.FIELDS(Id, Avatar, UnlockType, UnlockLevel, UnlockAt); }

Task<Emblem> AvatarList::GetAvatar(AvatarData data)
{
    if (data.Type != AvatarType::URL) co_return FindOrDefault(data.Avatar, Avatars, DefaultAvatar);

    PictureRef photo = co_await _imageDownloader.LoadImage(data.Avatar, data.UserId);
    co_return photo ? Emblem{DefaultAvatar.Ground, photo} : DefaultAvatar;
}

const Emblem& AvatarList::FindOrDefault(std::string_view id, std::span<const AvatarDef> entries, const Emblem& fallback)
{
    for (const AvatarDef& entry : entries)
        if (!id.empty() && entry.Id == id) return entry.Avatar;
    return fallback;
}

void AvatarList::Fields(FieldList& f) { f.FIELDS(DefaultAvatar, Avatars, DefaultBadge, Badges); }

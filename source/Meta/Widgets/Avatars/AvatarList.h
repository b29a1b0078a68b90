#pragma once
#include "Engine/Data/Names.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Users/AvatarData.h"
#include "Meta/Widgets/Avatars/Emblem.h"

#include <span>

class ImageDownloader;

enum class UnlockType : uint8_t { Level, Merge };
const NameTable& NamesOf(UnlockType);

// An avatar or a badge that players can choose.
struct AvatarDef
{
    std::string Id;  // what their avatar record holds
    Emblem Avatar;
    ::UnlockType UnlockType = ::UnlockType::Level;
    int UnlockLevel = 0;   // levels won; of a badge, the episode that its hint names
    std::string UnlockAt;  // the merge item that frees it

    void Fields(FieldList& f);
};

// The pictures of players, from assets/avatars/list. A service.
class AvatarList : public Object
{
public:
    Emblem DefaultAvatar, DefaultBadge;
    std::vector<AvatarDef> Avatars, Badges;  // in the order in which they are offered

    explicit AvatarList(ImageDownloader& imageDownloader) : _imageDownloader(imageDownloader) {}

    Task<Emblem> GetAvatar(AvatarData data);  // waits only for the picture of a linked account
    const Emblem& GetBadge(std::string_view id) const { return FindOrDefault(id, Badges, DefaultBadge); }
    static const Emblem& FindOrDefault(std::string_view id, std::span<const AvatarDef> entries, const Emblem& fallback);

    void Fields(FieldList& f);

private:
    ImageDownloader& _imageDownloader;
};

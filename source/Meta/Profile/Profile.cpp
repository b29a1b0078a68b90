#include "Meta/Profile/Profile.h"
#include "Common/Menu/Doors.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Profile/Editor/AvatarTabHandler.h"
#include "Meta/Profile/Editor/BadgeTabHandler.h"
#include "Meta/Profile/Editor/EditProfileDialog.h"
#include "Meta/Profile/Editor/ProfileAvatarItem.h"
#include "Meta/Profile/Editor/ProfileBadgeItem.h"
#include "Meta/Profile/Editor/ProfileImageItem.h"
#include "Meta/Profile/InfoPopup.h"
#include "Meta/Profile/ProfileBadge.h"
#include "Meta/Profile/ProfileDialog.h"
#include "Meta/Profile/ProfilePage.h"
#include "Meta/Profile/ProfileStatistic.h"
#include "Meta/Profile/ProfileView.h"
#include "Meta/Profile/ShinyProfile.h"

static void AddProfileComponents(ComponentTypes& types)
{
    types.Add<AvatarTabHandler>();
    types.Add<BadgeTabHandler>();
    types.Add<EditProfileDialog>();
    types.Add<InfoPopup>();
    types.Add<ProfileAvatarItem>();
    types.Add<ProfileBadge>();
    types.Add<ProfileBadgeItem>();
    types.Add<ProfileDialog>();
    types.Add<ProfileImageItem>();
    types.Add<ProfilePage>();
    types.Add<ProfileStatistic>();
    types.Add<ProfileView>();
    types.Add<ShinyProfile>();
}

static void AddProfileDialogs(Scope& menu, SceneObject& dialogs)
{
    BindDoor<ProfileDoor>(menu, "profile/dialog", dialogs);
    BindTemplateAsync<EditProfileDialog>(menu, "profile/editor", dialogs);
}

const Feature ProfileFeature{.AddComponents = AddProfileComponents, .AddToMenu = AddProfileDialogs};

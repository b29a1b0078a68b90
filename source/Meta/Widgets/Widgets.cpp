#include "Meta/Widgets/Widgets.h"

#include "Common/Network/NetworkCaller.h"
#include "Engine/Base/Clock.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Web/Web.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Widgets/Avatars/AvatarList.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"
#include "Meta/Widgets/Avatars/ImageDownloader.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/ButtonedEnumeration.h"
#include "Meta/Widgets/HoldButton.h"
#include "Meta/Widgets/LoadPanel.h"
#include "Meta/Widgets/PlayerRow.h"
#include "Meta/Widgets/RankView.h"
#include "Meta/Widgets/SocialDialogs.h"
#include "Meta/Widgets/ViewTeamPanel.h"

static void AddPictureTables(Scope& project)
{
    auto& assets = project.Get<Assets>();
    auto& downloader = project.Add<ImageDownloader>(
        project.Get<Web>(), project.Get<Files>(), project.Get<Clock>(), project.Get<Screen>());

    Reading reading("avatars/list.json", true);
    reading.Sources = &assets;
    FromJson(project.Add<AvatarList>(downloader), assets.ReadJson("avatars/list"), reading);
    project.Add<TeamLogoSprites>(*assets.Load<TeamLogoSprites>("avatars/team-logos"));
}

const Feature WidgetsFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            types.Add<AvatarPanel>();
            types.Add<ButtonedEnumeration>();
            types.Add<ChangeNameDialog>();
            types.Add<EmblemView>();
            types.Add<HoldButton>();
            types.Add<LoadPanel>();
            types.Add<PlayerRow>();
            types.Add<RankView>();
            types.Add<ViewTeamPanel>();
        },
    .AddToProject = AddPictureTables,
    .AddToMenu =
        [](Scope& menu, SceneObject& dialogs) {
            auto& changeName = BindTemplateAsync<ChangeNameDialog>(menu, "widgets/change-name", dialogs);
            menu.Add<SocialDialogs>(menu.Get<NetworkCaller>(), menu.Get<IUsersApi>(), menu.Get<ITeamsApi>(),
                menu.Get<MyProfile>(), menu.Get<ProfileDoor>(), menu.Get<TeamInfoDoor>(), changeName);
        },
};

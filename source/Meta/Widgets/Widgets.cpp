#include "Meta/Widgets/Widgets.h"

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
    auto& downloader = project.Add<ImageDownloader>();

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
            BindTemplateAsync<ChangeNameDialog>(menu, "widgets/change-name", dialogs);
            menu.Add<SocialDialogs>();
        },
};

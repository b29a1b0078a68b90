#include "App/Gallery/PlayersPage.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Users/UserHeader.h"
#include "Meta/Widgets/Avatars/AvatarList.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/PlayerRow.h"
#include "Meta/Widgets/ViewTeamPanel.h"

#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"
#include <climits>

void PlayersPage::Created()
{
    for (const AvatarDef& entry : _avatars->Avatars)
    {
        AvatarData avatar;
        avatar.Avatar = entry.Id;
        Copy("avatars/panel", *_emblems).Get<AvatarPanel>().SetPanel(avatar);
    }
    for (const auto& entry : _logos->Logos) Copy("avatars/team-logo", *_emblems).Get<EmblemView>().Show(entry.Logo);

    int rank = 0;
    for (const char* name : {"Shirin", "Captain Kiwi", "آرمان", "Mina"}) AddRow(++rank, name);
}

void PlayersPage::AddRow(int rank, const std::string& name)
{
    UserHeader player;
    player.Id = player.DisplayName = name;
    player.SetAvatar(AvatarData{name, AvatarType::Image, Format("Avatar{0}", rank), rank == 2 ? "Cake10" : "",
        rank == 3 ? Style::Shiny : Style::Normal, INT_MAX});
    if (rank < 4) player.Metadata = {{"TeamName", Json("Night Owls")}, {"TeamAvatar", Json("Logo2")}};

    SceneObject& row = Copy("widgets/player-row", *_rows);
    row.Get<PlayerRow>().SetPlayer(player, rank);
    row.Get<PlayerRow>().SetScore(70 - 9 * rank);
    row.Get<Button>().AddListener([&row] { ViewTeamPanel::Around(row).ShowPanel(row.Get<Rectangle>(), {}, false); });
}

SceneObject& PlayersPage::Copy(const std::string& address, SceneObject& parent)
{
    return _assets->Load<Template>(address)->Copy(Owner().In(), parent);
}

#include "Meta/Leaderboard/TeamLeaderboardItem.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Tournament/Leaderboard.h"
#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/RankView.h"
#include "Meta/Widgets/SocialDialogs.h"
#include "Meta/Widgets/ViewTeamPanel.h"

void TeamLeaderboardItem::Created()
{
    Owner().Get<Button>().AddListener([this] { OfferTeam(); }, Life());
}

void TeamLeaderboardItem::SetItemData(const TeamLeaderboardRecord& data)
{
    _teamId = data.Id;
    _txtTeamName->SetText(data.Name);
    _txtCapacity->SetText(data.Capacity);
    _txtScore->SetText(std::to_string(data.Score));
    _imgAvatar->Show(data.Avatar.empty() ? _teamLogoSprites->GetNoTeamLogo() : (*_teamLogoSprites)[data.Avatar]);
    const bool isMine = _myTeam->HasTeam() && _myTeam->Team->Id == data.Id;
    Owner().Get<RankView>().Show(data.Rank, isMine, MayHaveMedal(data));
}

void TeamLeaderboardItem::OfferTeam()
{
    auto show = [dialogs = _socialDialogs, id = _teamId] { dialogs->ShowTeam(id).Forget(); };
    ViewTeamPanel::Around(Owner()).ShowPanel(_imgAvatar->Owner().Get<Rectangle>(), show, true);
}

void TeamLeaderboardItem::Fields(FieldList& f) { f.FIELDS(_txtTeamName, _txtScore, _txtCapacity, _imgAvatar); }

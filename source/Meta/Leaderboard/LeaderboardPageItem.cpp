#include "Meta/Leaderboard/LeaderboardPageItem.h"

#include "Common/Level/LevelsData.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Tournament/Leaderboard.h"
#include "Meta/Widgets/PlayerRow.h"
#include "Meta/Widgets/SocialDialogs.h"
#include "Meta/Widgets/ViewTeamPanel.h"

void LeaderboardPageItem::Created()
{
    Owner().Get<Button>().AddListener([this] { OfferProfile(); }, Life());
}

void LeaderboardPageItem::SetItemData(const LeaderboardRecord& record, int rankOverride)
{
    auto& row = Owner().Get<PlayerRow>();
    row.SetPlayer(record.UserData, rankOverride >= 1 ? rankOverride : record.Rank, MayHaveMedal(record));
    row.SetScore(record.Score);
    if (_txtSubScore) ShowSubScore(record);
}

// The score is the number of the next level, so only a score beyond the last level has crowns behind it.
void LeaderboardPageItem::ShowSubScore(const LeaderboardRecord& record)
{
    const int crowns = record.Score > _levelsData->LevelCount() ? record.SubScore : 0;
    _txtSubScore->SetText(std::to_string(crowns));
    _subScorePanel->SetActive(crowns != 0);
}

void LeaderboardPageItem::OfferProfile()
{
    auto show = [dialogs = _socialDialogs, id = Owner().Get<PlayerRow>().UserId()] {
        dialogs->ShowProfile(id).Forget();
    };
    ViewTeamPanel::Around(Owner()).ShowPanel(*_userAvatar, show, false);
}

void LeaderboardPageItem::Fields(FieldList& f) { f.FIELDS(_userAvatar, _txtSubScore, _subScorePanel); }

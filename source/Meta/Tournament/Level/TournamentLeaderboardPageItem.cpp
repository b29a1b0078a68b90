#include "Meta/Tournament/Level/TournamentLeaderboardPageItem.h"

#include "Engine/Data/Assets.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"
#include "Meta/Tournament/Parts/Ranks.h"

void TournamentLeaderboardPageItem::Created()
{
    LeaderboardPageItem::Created();
    _btnGift->AddListener(
        [this] { TournamentGiftPanel::Around(Owner()).ShowPanel(_prize, _imgPrize->Owner()); }, Life());
}

void TournamentLeaderboardPageItem::SetItemData(const LeaderboardRecord& record, int rankOverride)
{
    LeaderboardPageItem::SetItemData(record, rankOverride);
    _prize = PrizeOfRank(_tournamentDef->Prizes(), record.Rank);
    _btnGift->Owner().SetActive(!_prize.empty());
    _imgPrize->Shown = EntryOfRank(_prizeSprites, record.Rank);
}

void TournamentLeaderboardPageItem::Fields(FieldList& f)
{
    LeaderboardPageItem::Fields(f);
    f.FIELDS(_btnGift, _imgPrize, _prizeSprites);
}

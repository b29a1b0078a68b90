#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Framework/Bank/BankItem.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"

class Button;
class Image;
class LevelTournamentDef;

// A player in the level tournament, with the chest of their rank. A tap on the chest shows what is in it.
class TournamentLeaderboardPageItem : public LeaderboardPageItem
{
public:
    void SetItemData(const LeaderboardRecord& record, int rankOverride) override;

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnGift;
    Ref<Image> _imgPrize;
    std::vector<PictureRef> _prizeSprites;  // by rank
    Service<LevelTournamentDef> _tournamentDef;
    std::vector<BankItem> _prize;
};

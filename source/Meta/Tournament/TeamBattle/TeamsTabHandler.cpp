#include "Meta/Tournament/TeamBattle/TeamsTabHandler.h"

#include "Engine/Interface/RecyclingList.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Teams/MyTeam.h"
#include "Meta/Leaderboard/TeamLeaderboardItem.h"

void TeamsTabHandler::SetTabData(std::vector<TeamLeaderboardRecord> records)
{
    _records = std::move(records);
    _list->SetRow = [this](SceneObject& row, int index) {
        row.Get<TeamLeaderboardItem>().SetItemData(_records.at(size_t(index)));
    };
    _list->SetRowCount(int(_records.size()));
    if (!_myTeam->HasTeam()) return;
    const auto own = std::ranges::find(_records, _myTeam->Team->Id, &TeamLeaderboardRecord::Id);
    if (own != _records.end()) _list->ScrollTo(int(own - _records.begin()));
}

int TeamsTabHandler::GetMyTeamRank() const
{
    if (!_myTeam->HasTeam()) return 0;
    const auto own = std::ranges::find(_records, _myTeam->Team->Id, &TeamLeaderboardRecord::Id);
    return own != _records.end() && own->Score != 0 ? own->Rank : 0;
}

void TeamsTabHandler::Fields(FieldList& f) { f.FIELDS(_list); }

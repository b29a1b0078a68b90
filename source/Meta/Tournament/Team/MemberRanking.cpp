#include "Meta/Tournament/Team/MemberRanking.h"

#include "Engine/Interface/RecyclingList.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Tournament/Parts/Ranks.h"
#include "Meta/Tournament/Team/MemberRankingItem.h"

void MemberRanking::Show(
    std::vector<LeaderboardRecord> records, const std::optional<TeamData>& team, std::vector<BankItemList> prizes)
{
    std::vector<TeamMember> unranked = team ? team->Members : std::vector<TeamMember>();
    for (const LeaderboardRecord& record : records)
        std::erase_if(unranked, [&](const TeamMember& member) { return member.Id == record.UserData.Id; });

    _prizes = std::move(prizes);
    _rows.assign(records.begin(), records.end());
    if (!unranked.empty()) _rows.emplace_back();
    int rank = int(records.size());
    for (const TeamMember& member : unranked) _rows.push_back(LeaderboardRecord{.UserData = member, .Rank = ++rank});

    _list->SetRow = [this](SceneObject& row, int index) { SetRow(row, size_t(index)); };
    _list->SetRowCount(int(_rows.size()));
    if (const LeaderboardRecord* own = FindOwnRecord(records, *_marks)) _list->ScrollTo(int(own - records.data()));
}

void MemberRanking::SetRow(SceneObject& row, size_t index) const
{
    auto& item = *row.FindInChildren<MemberRankingItem>();
    if (const auto& record = _rows.at(index)) item.ShowMember(*record, PrizeOfRank(_prizes, record->Rank));
    else item.ShowSeparator();
}

void MemberRanking::Fields(FieldList& f) { f.FIELDS(_list); }

#pragma once
#include "Engine/Scene/Component.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Tournament/Leaderboard.h"

class RecyclingList;
class TournamentMarks;

// The members of the player's team by their scores; then, below a separator, those who have not scored.
class MemberRanking : public Component
{
public:
    // The records are shown with the ranks that they carry; the prizes are by rank.
    void Show(
        std::vector<LeaderboardRecord> records, const std::optional<TeamData>& team, std::vector<BankItemList> prizes);

    void Fields(FieldList& f) override;

private:
    void SetRow(SceneObject& row, size_t index) const;

    Ref<RecyclingList> _list;
    Service<TournamentMarks> _marks;
    std::vector<std::optional<LeaderboardRecord>> _rows;  // none: the separator
    std::vector<BankItemList> _prizes;
};

#pragma once
#include "Framework/Tournament/TournamentAnswers.h"
#include "Meta/Leaderboard/LeaderboardHandler.h"

class ITournamentApi;
class RoyalLeagueDef;
class TournamentDialog;
class TournamentMarks;
class TournamentPrizes;

// The standings of the player's league and, once it has ended, the claim.
class RoyalLeagueLeaderboard : public LeaderboardHandler
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<bool> LoadLeaderboardRecords(CancelToken load) override;
    void SetItem(SceneObject& row, int index) override;
    int MyRank() const;
    std::vector<BankItem> PrizeOf(int rank) const;
    Task<> TimerTask();
    Task<> BtnClaimClicked();

    Ref<TournamentDialog> _dialog;
    std::vector<std::string> _chestDialogs;  // by rank
    Service<ITournamentApi> _tournamentApi;
    Service<RoyalLeagueDef> _leagueDef;
    Service<TournamentMarks> _marks;
    Service<TournamentPrizes> _prizes;
    RoyalLeagueDTO _league;
    std::vector<LeaderboardRecord> _records;
};

#pragma once
#include "Framework/Tournament/TournamentAnswers.h"
#include "Meta/Tournament/Parts/TournamentDialog.h"

class ITournamentApi;
class LoadPanel;
class MemberRanking;
class TabController;
class TeamBattleSchedule;
class TeamsTabHandler;
class TeamsTournamentDef;
class TournamentPrizes;

// The page of the team battle: the teams on one tab, the player's team mates on the other. After the end it claims two
// prizes at once, the team's and the player's own.
class TeamsTournamentDialog : public TournamentDialog
{
public:
    using Factory = SpawnableFactoryAsync<TeamsTournamentDialog>;

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> LoadTournament();
    Task<bool> Load(CancelToken load);
    void SetDialogData(const TeamsTournamentDTO& tournament);
    Task<> ShowTimer();
    std::vector<BankItem> TeamPrize() const;
    std::vector<BankItem> OwnPrize() const;
    Task<> ClaimTournamentReward();

    Ref<LoadPanel> _loadPanel;
    Ref<TabController> _tabController;
    Ref<TeamsTabHandler> _teamsTabHandler;
    Ref<MemberRanking> _myTeamsTabHandler;
    std::vector<std::string> _teamsRewardChests;  // by the team's rank
    std::string _myTeamRewardChest;

    TournamentPeriod _period;

    Service<ITournamentApi> _tournamentApi;
    Service<TeamsTournamentDef> _tournamentDef;
    Service<TeamBattleSchedule> _schedule;
    Service<TournamentPrizes> _prizes;

    int _myRank = 0;  // 0 without a score
    bool _onlyCloses = false;
};

#pragma once
#include "Framework/Tournament/TournamentAnswers.h"
#include "Meta/Tournament/Parts/TournamentDialog.h"

class EmblemView;
class InTeamTournamentDef;
class ITournamentApi;
class LoadPanel;
class MemberRanking;
class TeamChestProgress;
class TeamChestSchedule;
class TeamLogoSprites;
class TournamentPrizes;

// The page of the team chest: the team's way to its three chests and the members' shares. Its one button opens the
// chests that are reached and, after the end, claims the prize of the player's rank.
class InTeamTournamentDialog : public TournamentDialog
{
public:
    using Factory = SpawnableFactoryAsync<InTeamTournamentDialog>;

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> LoadTournament();
    Task<bool> Load(CancelToken load);
    void ShowTeam(const InTeamTournamentDTO& tournament);
    void ShowMembers(const InTeamTournamentDTO& tournament);
    Task<> PlayProgressAnim(InTeamTournamentDTO tournament, CancelToken load);
    Task<> TimerTask(bool isServerFinished);
    Task<> ClaimTournamentPrize();

    Ref<LoadPanel> _loadPanel;
    Ref<SceneObject> _teamPanel, _emblem;  // the emblem stands in until the team is loaded
    Ref<Scrivo> _txtTeamName, _txtTeamDes;
    Ref<EmblemView> _imgTeamIcon;
    Ref<TeamChestProgress> _progress;
    Ref<MemberRanking> _members;
    std::vector<std::string> _chestDialogs;  // by rank

    Service<ITournamentApi> _tournamentApi;
    Service<InTeamTournamentDef> _tournamentDef;
    Service<TeamChestSchedule> _schedule;
    Service<TournamentPrizes> _prizes;
    Service<TeamLogoSprites> _teamLogoSprites;
    Service<LoadingPanel> _loading;

    std::string _tournamentId;
    TournamentPeriod _period;
    int _myRank = 0;
    bool _onlyCloses = false;  // nothing is left to claim
};

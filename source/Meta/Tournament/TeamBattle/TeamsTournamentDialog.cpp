#include "Meta/Tournament/TeamBattle/TeamsTournamentDialog.h"

#include "Common/Controls/TabController.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Tournament/Parts/Ranks.h"
#include "Meta/Tournament/Parts/TournamentPrizes.h"
#include "Meta/Tournament/Team/MemberRanking.h"
#include "Meta/Tournament/TeamBattle/TeamBattleSchedule.h"
#include "Meta/Tournament/TeamBattle/TeamsTabHandler.h"
#include "Meta/Widgets/LoadPanel.h"

void TeamsTournamentDialog::Started()
{
    _tabController->ActivateItem("Teams");
    Claim().OnClaim([this] { return _onlyCloses ? CloseAnimatedAsync() : ClaimTournamentReward(); });
    LoadTournament().Forget();
}

Task<> TeamsTournamentDialog::LoadTournament()
{
    _teamsTabHandler->SetTabData({});  // the load panel stands in the place of the rows
    _myTeamsTabHandler->Show({}, {}, {});
    return _loadPanel->Load([this](CancelToken load) { return Load(load); });
}

Task<bool> TeamsTournamentDialog::Load(CancelToken load)
{
    const auto answer = co_await _tournamentApi->GetTeamsTournament();
    // The server pays for battles that it passes over, whether its answer is of use or not.
    if (!answer.IsFault()) _prizes->FetchGranted();
    if (load.IsCancelled()) co_return false;

    // The server refuses a player who was removed from their team, or has only asked to join.
    _loadPanel->ShowEmpty(answer.IsFault());
    if (!answer.IsSuccessful() || answer.Result.EndTs == 0) co_return answer.IsFault();

    SetDialogData(answer.Result);
    _onlyCloses = answer.Result.LastClaimTs > _period.Start;
    if (_myRank > 0 && !_onlyCloses) _schedule->MarkEntered(std::min(Marks->Now(), _period.End - 1));
    ShowTimer().Forget();
    co_return true;
}

void TeamsTournamentDialog::SetDialogData(const TeamsTournamentDTO& tournament)
{
    _period = {tournament.StartTs, tournament.EndTs};
    _teamsTabHandler->SetTabData(RecordsOf(tournament.TeamRecords));

    const std::vector<LeaderboardRecord> members = RecordsOf(tournament.UserRecords);
    const LeaderboardRecord* own = FindOwnRecord(members, *Marks);
    _myRank = own && own->Score != 0 ? own->Rank : 0;
    _myTeamsTabHandler->Show(members, tournament.TeamData, _tournamentDef->TopPlayerPrizes);
}

Task<> TeamsTournamentDialog::ShowTimer()
{
    Log::Warning(Format("Time: {0} {1} {2}", _period.Start, _period.End, Marks->Now()));
    if (co_await RunUntilOver(_period)) co_return co_await LoadTournament();
    if (Marks->Now() < _period.Start) _onlyCloses = true;  // the server has moved on to the next battle
    if (_onlyCloses) _schedule->MarkFinished(std::min(_period.End, _schedule->Period().End));
    const bool hasPrize = !TeamPrize().empty() || !OwnPrize().empty();
    ShowResult(_teamsTabHandler->GetMyTeamRank(), hasPrize && !_onlyCloses);
}

std::vector<BankItem> TeamsTournamentDialog::TeamPrize() const
{
    return PrizeOfRank(_tournamentDef->TopTeamPrizes, _teamsTabHandler->GetMyTeamRank());
}

std::vector<BankItem> TeamsTournamentDialog::OwnPrize() const
{
    return PrizeOfRank(_tournamentDef->TopPlayerPrizes, _myRank);
}

Task<> TeamsTournamentDialog::ClaimTournamentReward()
{
    const auto claim = co_await _prizes->Claim([this] { return _tournamentApi->ClaimTeamsTournament(); });
    if (!claim.IsSuccessful()) co_return co_await CloseAnimatedAsync();

    _schedule->MarkFinished(_period.End);
    SetDialogData(claim.Result);  // the final ranks, which the server has paid
    std::vector<TournamentPrizes::Chest> chests{
        {EntryOfRank(_teamsRewardChests, _teamsTabHandler->GetMyTeamRank()), TeamPrize()},
        {_myTeamRewardChest, OwnPrize()},
    };
    co_await _prizes->Collect(*this, std::move(chests), "claim_teams_tournament");
}

void TeamsTournamentDialog::Fields(FieldList& f)
{
    TournamentDialog::Fields(f);
    f.FIELDS(_loadPanel, _tabController, _teamsTabHandler, _myTeamsTabHandler, _teamsRewardChests, _myTeamRewardChest);
}

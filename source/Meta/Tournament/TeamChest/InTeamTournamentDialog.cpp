#include "Meta/Tournament/TeamChest/InTeamTournamentDialog.h"

#include "Common/Text/Scrivo.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Tournament/Parts/Ranks.h"
#include "Meta/Tournament/Parts/TournamentPrizes.h"
#include "Meta/Tournament/Team/MemberRanking.h"
#include "Meta/Tournament/TeamChest/TeamChestProgress.h"
#include "Meta/Tournament/TeamChest/TeamChestSchedule.h"
#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/LoadPanel.h"

void InTeamTournamentDialog::Started()
{
    Claim().OnClaim([this] { return _onlyCloses ? CloseAnimatedAsync() : ClaimTournamentPrize(); });
    LoadTournament().Forget();
}

Task<> InTeamTournamentDialog::LoadTournament()
{
    Claim().Hide();
    _members->Show({}, {}, {});  // the load panel stands in their place
    return _loadPanel->Load([this](CancelToken load) { return Load(load); });
}

Task<bool> InTeamTournamentDialog::Load(CancelToken load)
{
    const auto answer = co_await _tournamentApi->GetInTeamTournament();
    // The server pays for periods that it passes over, whether its answer is of use or not.
    if (!answer.IsFault()) _prizes->FetchGranted();
    if (load.IsCancelled() || !answer.IsSuccessful()) co_return false;

    // The answer has no team for a player who was removed from theirs, or has only asked to join.
    const InTeamTournamentDTO& tournament = answer.Result;
    _loadPanel->ShowEmpty(!tournament.TeamData);
    if (!tournament.TeamData) co_return true;

    if (Marks->ProfileTime(ProfileMark::ChestEnd) != tournament.EndTs)
    {
        Marks->SetProfileTime(ProfileMark::ChestEnd, tournament.EndTs);
        Marks->Announce();
    }
    _tournamentId = tournament.Id;
    _period = {tournament.StartTs, tournament.EndTs};
    ShowTeam(tournament);
    ShowMembers(tournament);
    PlayProgressAnim(tournament, load).Forget();
    TimerTask(tournament.IsFinished()).Forget();
    co_return true;
}

void InTeamTournamentDialog::ShowTeam(const InTeamTournamentDTO& tournament)
{
    _emblem->SetActive(false);
    _teamPanel->SetActive(true);
    _txtTeamName->SetText(tournament.TeamData->Name);
    _txtTeamDes->SetText(tournament.TeamData->Description);
    _imgTeamIcon->Show((*_teamLogoSprites)[tournament.TeamData->Logo]);
}

void InTeamTournamentDialog::ShowMembers(const InTeamTournamentDTO& tournament)
{
    std::vector<LeaderboardRecord> records = RecordsOf(tournament.RecordsDto);
    _myRank = OwnRank(records, *Marks);
    for (int place = 0; LeaderboardRecord & record : records) record.Rank = ++place;  // rows count by their place
    _members->Show(std::move(records), tournament.TeamData, _tournamentDef->TopPlayerPrizes);
}

Task<> InTeamTournamentDialog::PlayProgressAnim(InTeamTournamentDTO tournament, CancelToken load)
{
    const bool isAnyReady = co_await _progress->Play(std::move(tournament));
    if (!isAnyReady || load.IsCancelled()) co_return;  // the page may be loading its final ranks by now
    Log::Warning("ItemUnlocked");
    Claim().ShowReadyChest();
}

Task<> InTeamTournamentDialog::TimerTask(bool isServerFinished)
{
    if (co_await RunUntilOver(_period)) co_return co_await LoadTournament();
    const std::string flag = isServerFinished ? "True" : "False";
    _onlyCloses = isServerFinished || Marks->Now() < _period.Start;
    if (_onlyCloses)
    {
        Log::Warning("ServerFinished22: " + flag);
        ShowResult(_myRank, false);
        _schedule->MarkFinished(std::min(_period.End, _schedule->LastEnd()));  // the next one may stand there already
        co_return;
    }

    const bool hasPrize = !PrizeOfRank(_tournamentDef->TopPlayerPrizes, _myRank).empty();
    Log::Warning("ServerFinished: " + flag);
    Log::Warning(_myRank > 0 ? "ServerFinished2: " + flag : "MyRecord is null");
    if (hasPrize) Log::Warning("ServerFinished3: " + flag);
    ShowResult(_myRank, hasPrize);
    if (_progress->IsAnyReady()) Claim().ShowReadyChest();  // opened first; else the bar may still be on its way there
}

Task<> InTeamTournamentDialog::ClaimTournamentPrize()
{
    TouchBlock block(_loading);
    if (!co_await _progress->OpenReachedChests()) co_return SetActiveClose(true);
    if (Marks->Now() < _period.End)  // only chests were due, or the clock was set back meanwhile
    {
        SetActiveClose(true);
        co_return Claim().Leave();
    }

    const auto claim = co_await _prizes->Claim([this] { return _tournamentApi->ClaimInTeamTournament(_tournamentId); });
    if (!claim.IsSuccessful()) co_return SetActiveClose(true);

    _schedule->MarkFinished(_period.End);
    Marks->RemoveFromDevice(DeviceMark::ChestScore);
    co_await _prizes->Collect(*this, claim.Result, "team_tournament_prize", EntryOfRank(_chestDialogs, _myRank));
}

void InTeamTournamentDialog::Fields(FieldList& f)
{
    TournamentDialog::Fields(f);
    f.FIELDS(
        _loadPanel, _teamPanel, _progress, _members, _txtTeamName, _txtTeamDes, _imgTeamIcon, _emblem, _chestDialogs);
}

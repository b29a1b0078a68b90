#include "Meta/Tournament/Level/TournamentLeaderboard.h"

#include "Framework/Sync/IStorageSync.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"
#include "Meta/Tournament/Level/StarCups.h"
#include "Meta/Tournament/Parts/Ranks.h"
#include "Meta/Tournament/Parts/TournamentDialog.h"
#include "Meta/Tournament/Parts/TournamentPrizes.h"

void TournamentLeaderboard::Created()
{
    LeaderboardHandler::Created();
    _dialog->Claim().OnClaim([this] { return BtnClaimClicked(); });
}

Task<bool> TournamentLeaderboard::LoadLeaderboardRecords(CancelToken load)
{
    _dialog->Claim().Hide();
    const auto answer = co_await _tournamentApi->GetLevelTournament();
    if (load.IsCancelled() || !answer.IsSuccessful()) co_return false;

    const LevelTournamentDTO& tournament = answer.Result;
    _tournamentId = tournament.Id;
    _records = RecordsOf(tournament.RecordsDto);
    ShowRows(_records.size());
    if (const LeaderboardRecord* own = FindOwnRecord(_records, *_marks)) ScrollTo(own - _records.data());
    if (tournament.EndTs == 0) co_return true;  // an empty answer

    _marks->SetProfileTime(ProfileMark::LevelEnd, tournament.EndTs);
    _marks->Announce();
    TimerTask(tournament.EndTs).Forget();
    co_return true;
}

void TournamentLeaderboard::SetItem(SceneObject& row, int index)
{
    row.Get<LeaderboardPageItem>().SetItemData(_records.at(size_t(index)), 0);
}

int TournamentLeaderboard::MyRank() const { return OwnRank(_records, *_marks); }

Task<> TournamentLeaderboard::TimerTask(int64_t end)
{
    if (co_await _dialog->RunUntilOver({.End = end})) co_return co_await LoadLeaderboardInternal();
    _dialog->ShowResult(MyRank(), !PrizeOfRank(_tournamentDef->Prizes(), MyRank()).empty());
}

Task<> TournamentLeaderboard::BtnClaimClicked()
{
    if (_tournamentId.empty()) co_return co_await _dialog->CloseAnimatedAsync();
    const auto claim = co_await _prizes->Claim([this] { return _tournamentApi->ClaimLevelTournament(_tournamentId); });

    // A tournament that the server refuses is over too. One that it was not asked about can be claimed later.
    if (claim.IsSuccessful() || claim.IsFault()) LeaveTournament();
    if (!claim.IsSuccessful()) co_return co_await _dialog->CloseAnimatedAsync();
    EnterNext().Forget();
    co_await _prizes->Collect(*_dialog, claim.Result, "claim_tutorial_prize", EntryOfRank(_chestDialogs, MyRank()));
}

void TournamentLeaderboard::LeaveTournament()
{
    _marks->RemoveFromProfile(ProfileMark::LevelId);
    _marks->RemoveFromProfile(ProfileMark::LevelEnd);
    _marks->Announce();
    ResetStarCups(*_bankApi, *_userWallet, 0);
}

// Whoever has won a level since the end is in the next tournament already, which has a gift of its own.
Task<> TournamentLeaderboard::EnterNext()
{
    co_await _storageSync->OnlineGet(*_myProfile);
    if (_marks->ProfileHas(ProfileMark::LevelId)) _marks->StampDevice(DeviceMark::LevelJoined);
}

void TournamentLeaderboard::Fields(FieldList& f)
{
    LeaderboardHandler::Fields(f);
    f.FIELDS(_dialog, _chestDialogs);
}

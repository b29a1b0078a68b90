#include "Meta/Tournament/League/RoyalLeagueLeaderboard.h"

#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Tournament/League/RoyalLeagueLeaderboardPageItem.h"
#include "Meta/Tournament/Parts/Ranks.h"
#include "Meta/Tournament/Parts/TournamentDialog.h"
#include "Meta/Tournament/Parts/TournamentPrizes.h"

void RoyalLeagueLeaderboard::Created()
{
    LeaderboardHandler::Created();
    _dialog->Claim().OnClaim([this] { return BtnClaimClicked(); });
}

Task<bool> RoyalLeagueLeaderboard::LoadLeaderboardRecords(CancelToken load)
{
    _dialog->Claim().Hide();
    const auto answer = co_await _tournamentApi->GetRoyalLeagueTournament();
    if (load.IsCancelled() || !answer.IsSuccessful()) co_return false;

    _league = answer.Result;
    _records = RecordsOf(_league.RecordsDto);
    ShowRows(_records.size());
    if (const LeaderboardRecord* own = FindOwnRecord(_records, *_marks)) ScrollTo(own - _records.data());
    if (_league.EndTs == 0) co_return true;  // an empty answer

    _marks->SetDeviceNumber(DeviceMark::LeagueUnlockLevel, _league.UnlockLevel);
    _marks->SetDeviceNumber(DeviceMark::LeagueMaxLevel, _league.MaxLevel);
    _marks->SetProfileTime(ProfileMark::LeagueEnd, _league.EndTs);
    if (MyRank() > 0) _marks->SetDeviceNumber(DeviceMark::LeagueRank, MyRank());
    TimerTask().Forget();
    co_return true;
}

void RoyalLeagueLeaderboard::SetItem(SceneObject& row, int index)
{
    const LeaderboardRecord& record = _records.at(size_t(index));
    auto& item = row.Get<RoyalLeagueLeaderboardPageItem>();
    item.SetItemData(record, 0);
    item.SetPrize(PrizeOf(record.Rank));
}

int RoyalLeagueLeaderboard::MyRank() const { return OwnRank(_records, *_marks); }

std::vector<BankItem> RoyalLeagueLeaderboard::PrizeOf(int rank) const
{
    return PrizeOfRank(_league.PrizeType == 2 ? _leagueDef->Prizes2() : _leagueDef->Prizes1(), rank);
}

Task<> RoyalLeagueLeaderboard::TimerTask()
{
    if (co_await _dialog->RunUntilOver({.End = _league.EndTs})) co_return co_await LoadLeaderboardInternal();
    if (!_league.PrizeClaimed) _dialog->ShowResult(MyRank(), !PrizeOf(MyRank()).empty());
}

Task<> RoyalLeagueLeaderboard::BtnClaimClicked()
{
    if (_league.Id.empty()) co_return co_await _dialog->CloseAnimatedAsync();
    const auto claim =
        co_await _prizes->Claim([this] { return _tournamentApi->ClaimRoyalLeagueTournament(_league.Id); });
    if (!claim.IsSuccessful()) co_return co_await _dialog->CloseAnimatedAsync();

    _marks->SetProfileTime(ProfileMark::LeagueClaimed, _marks->Now());
    _marks->Announce();
    co_await _prizes->Collect(*_dialog, claim.Result, "claim_tournament_prize", EntryOfRank(_chestDialogs, MyRank()));
}

void RoyalLeagueLeaderboard::Fields(FieldList& f)
{
    LeaderboardHandler::Fields(f);
    f.FIELDS(_dialog, _chestDialogs);
}

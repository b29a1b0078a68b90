#include "Meta/Tournament/League/RoyalLeagueController.h"

#include "Common/Menu/EachMinute.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/ShellMessages.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Meta/Tournament/Parts/Ranks.h"
#include "Meta/Tournament/Parts/TournamentTimer.h"

void RoyalLeagueController::Created()
{
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { OnMenuSceneLoaded(); });
    _userUpdates->Subscribe(Life(), [this](const DoneUserUpdate&) { SetItemUI(); });
    OnPress(*_btnTournament, [this] { return BtnTournamentClicked(); });
    OnPress(*_btnMiniPanel, [this] { return BtnTournamentClicked(); });
    ShowPanels(HasUnclaimedLeague());
    SetItemUI();
    EachMinute(*this, [this] { SetItemUI(); }).Forget();
}

void RoyalLeagueController::OnMenuSceneLoaded()
{
    ShowPanels(HasUnclaimedLeague());
    SetItemUI();
    if (Owner().IsActiveSelf()) LoadData().Forget();
}

bool RoyalLeagueController::HasUnclaimedLeague() const
{
    if (!_marks->ProfileHas(ProfileMark::LeagueId) || !_marks->ProfileHas(ProfileMark::LeagueEnd)) return false;
    const int64_t end = GetTournamentEndTime();
    return end <= _marks->Now() && _marks->ProfileStamp(ProfileMark::LeagueClaimed).value_or(-1) < end;
}

int64_t RoyalLeagueController::GetTournamentEndTime() const
{
    return _marks->ProfileTime(ProfileMark::LeagueEnd).value_or(_tournamentTime->GetEndTs(_marks->Now()));
}

void RoyalLeagueController::ShowPanels(bool offersMiniPanel)
{
    const bool isChampion = _levels->IsChampion();
    _btnTournament->Owner().SetActive(isChampion);
    _btnMiniPanel->Owner().SetActive(!isChampion && offersMiniPanel);
    Owner().SetActive(isChampion || offersMiniPanel);
}

void RoyalLeagueController::SetItemUI()
{
    if (!_levels->IsChampion()) return;
    const int rank = _marks->DeviceNumber(DeviceMark::LeagueRank);
    _rankPanel->SetActive(rank > 0);
    _txtRank->SetText(std::to_string(rank));

    if (const int64_t end = GetTournamentEndTime(); end < _marks->Now()) _timer->ShowFinished();
    else _timer->Run(end).Forget();
}

Task<> RoyalLeagueController::LoadData()
{
    const auto answer = co_await _tournamentApi->GetRoyalLeagueTournament();
    const RoyalLeagueDTO& league = answer.Result;
    if (!Exists() || !answer.IsSuccessful() || !league.RecordsDto || !league.RecordsDto->Records) co_return;

    _marks->SetDeviceNumber(DeviceMark::LeagueRank, OwnRank(*league.RecordsDto->Records, *_marks));
    _marks->SetDeviceNumber(DeviceMark::LeagueUnlockLevel, league.UnlockLevel);
    _marks->SetDeviceNumber(DeviceMark::LeagueMaxLevel, league.MaxLevel);
    if (GetTournamentEndTime() != league.EndTs) _marks->SetProfileTime(ProfileMark::LeagueEnd, league.EndTs);

    ShowPanels(!league.PrizeClaimed && league.EndTs <= _marks->Now());
    SetItemUI();
}

Task<> RoyalLeagueController::BtnTournamentClicked()
{
    ShowPanels(false);
    const Ref<RoyalLeagueDialog> dialog = co_await _royalLeagueFactory->Create();
    co_await WaitUntilGone(*dialog);
    if (Exists()) LoadData().Forget();  // after a claim the server has moved on to the next league
}

void RoyalLeagueController::Fields(FieldList& f)
{
    f.FIELDS(_btnTournament, _btnMiniPanel, _rankPanel, _txtRank, _timer);
}

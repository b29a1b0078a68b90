#include "Meta/Tournament/Parts/TournamentTimer.h"

#include "Common/Menu/Widgets/Countdown.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Time/IOnlineTime.h"

Task<> TournamentTimer::Run(int64_t end)
{
    ShowTexts(end <= _onlineTime->UtcNowOffset());  // a page that is read anew has finished before
    co_await _countdown->Run(end);
    ShowFinished();
}

void TournamentTimer::ShowFinished()
{
    _countdown->Stop();
    ShowTexts(true);
}

void TournamentTimer::ShowTexts(bool finished)
{
    _countdown->Owner().SetActive(!finished);
    _finishedPanel->SetActive(finished);
    if (_runningHint) _runningHint->SetActive(!finished);
    if (_finishedHint) _finishedHint->SetActive(false);
}

void TournamentTimer::AnnounceResults()
{
    if (_finishedHint) _finishedHint->SetActive(true);
}

void TournamentTimer::Fields(FieldList& f) { f.FIELDS(_countdown, _finishedPanel, _runningHint, _finishedHint); }

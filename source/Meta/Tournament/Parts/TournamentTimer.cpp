#include "Meta/Tournament/Parts/TournamentTimer.h"

#include "Common/Menu/Countdown.h"
#include "Engine/Scene/Scene.h"

Task<> TournamentTimer::Run(int64_t end)
{
    _countdown->Owner().SetActive(true);
    _finishedPanel->SetActive(false);
    co_await _countdown->Run(end);
    ShowFinished();
}

void TournamentTimer::ShowFinished()
{
    _countdown->Stop();
    _countdown->Owner().SetActive(false);
    _finishedPanel->SetActive(true);
}

void TournamentTimer::Fields(FieldList& f) { f("_countdown", _countdown)("_finishedPanel", _finishedPanel); }

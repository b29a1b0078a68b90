#include "Meta/Tournament/Parts/TournamentPrompt.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

void TournamentPrompt::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnProceed, [this] { return CloseThen(*this, [this] { return Proceed(); }); });
    ShowTimer().Forget();
}

Task<> TournamentPrompt::ShowTimer()
{
    if (const TournamentPeriod period = Period(); !period.IsOutside(Marks->Now())) co_await _countdown->Run(period.End);
    _countdown->Owner().SetActive(false);
}

void TournamentPrompt::Fields(FieldList& f)
{
    AnimatedDialog::Fields(f);
    f.FIELDS(_countdown, _btnProceed);
}

#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Meta/Tournament/Parts/ClaimPanel.h"
#include "Meta/Tournament/Parts/TournamentPeriod.h"

class TournamentMarks;
class TournamentTimer;

// The page of a tournament: its countdown, and at its end the claim as the only way out.
class TournamentDialog : public AnimatedDialog
{
public:
    ClaimPanel& Claim() const { return *_claimPanel; }

    // Shows the running face, and ends when the period is over or has not begun. A new call cancels the old one. True
    // when the period has ended meanwhile: the ranks may have changed since they were read.
    Task<bool> RunUntilOver(TournamentPeriod period);
    void ShowResult(int rank, bool hasPrize);  // the claim panel in place of the close button
    void SetActiveClose(bool active);
    Task<> HideDialog();  // out of sight and reach, but not gone: whoever waits for the dialog waits for its chests too

    void Fields(FieldList& f) override;

protected:
    Service<TournamentMarks> Marks;

private:
    Ref<TournamentTimer> _timer;
    Ref<ClaimPanel> _claimPanel;
};

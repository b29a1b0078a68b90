#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Meta/Tournament/Parts/TournamentPeriod.h"

class Countdown;
class TournamentMarks;

// A small dialog in front of a tournament: what it is about, how long it still runs, and one button that leads on.
class TournamentPrompt : public AnimatedDialog
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

protected:
    virtual TournamentPeriod Period() const = 0;
    virtual Task<> Proceed() = 0;  // while the prompt closes

    Service<TournamentMarks> Marks;

private:
    Task<> ShowTimer();

    Ref<Countdown> _countdown;
    Ref<Button> _btnProceed;
};

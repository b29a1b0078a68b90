#pragma once
#include "Engine/Interface/Button.h"

// The first moment of a game: one sentence that says what to do, until the player taps. See mini-games/intro.
class MiniGameIntro : public Component
{
public:
    Task<> WaitForPlayer();  // at once when it has been dismissed before
    void Fields(FieldList& f) override { f("_btnStart", _btnStart); }

private:
    Ref<Button> _btnStart;
};

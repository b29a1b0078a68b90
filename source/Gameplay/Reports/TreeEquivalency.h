#pragma once
#include "Gameplay/Reports/RecordedStep.h"

// Whether a replayed change has come as far as the recorded one.
class TreeEquivalency
{
public:
    // Only fills are compared: the same pieces take the same ways, and what had fallen then has fallen now.
    static bool IsEquivalentTo(const Core::Change& playing, const RecordedChange& recorded);
};

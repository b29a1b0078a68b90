#pragma once
#include "App/Tour/ScreenState.h"

// What no screen may show: a text that leaves its box or still has an empty place, a button outside the safe area.
// One sentence for each fault.
std::vector<std::string> CheckPicture(const ScreenState& screen, Bounds safeArea);

#pragma once
#include "Framework/SDictionary.h"

struct BoosterSettings
{
    int UnlockLevel = 0;  // levels won
    void Fields(auto& f) { f("UnlockLevel", UnlockLevel); }
};

// The boosters that can be taken into a level, by their ids in the wallet; an authored asset.
struct BoostersSettings
{
    SDictionary<std::string, BoosterSettings> Settings;
    void Fields(auto& f) { f("Settings", Settings); }
};

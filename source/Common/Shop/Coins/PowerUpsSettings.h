#pragma once
#include "Board/Changes/Change.h"
#include "Framework/SDictionary.h"

struct PowerUpSettings
{
    Core::PowerUpType PowerUpType{};
    int UnlockLevel = 0;  // from 0

    std::string Key() const { return NameOf(PowerUpType) + "PowerUp"; }  // in the wallet
    void Fields(auto& f) { f("PowerUpType", PowerUpType)("UnlockLevel", UnlockLevel); }
};

// The power-ups of a level; an authored asset.
struct PowerUpsSettings
{
    // A preference: the level that the last win has led to, until the menu has seen to the gift that it may unlock.
    static constexpr const char* ReachedLevelKey = "PowerUpGiftLevel";

    SDictionary<Core::PowerUpType, PowerUpSettings> Settings;
    void Fields(auto& f) { f("Settings", Settings); }
};

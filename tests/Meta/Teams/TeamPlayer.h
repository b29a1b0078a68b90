#pragma once
#include "App/TourPlayer.h"

// A whole game, opened on its team tab.
struct TeamPlayer : TourPlayer
{
    explicit TeamPlayer(const std::string& options) : TourPlayer(options) { Does("press Tab_Team"); }
};

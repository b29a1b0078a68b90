#pragma once
#include <string>

struct CareerSettings
{
    int Wins = 0;  // of warm-ups, levels and the league's stages together
    int Seed = 1;
    std::string Language = "en";
    bool HasFlakyNetwork = false;
};

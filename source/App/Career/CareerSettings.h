#pragma once
#include <filesystem>
#include <string>
#include <vector>

struct CareerSettings
{
    int Wins = 0;  // of warm-ups, levels and the league's stages together
    int Seed = 1;
    std::string Language = "en";
    bool HasFlakyNetwork = false;
    bool BuysNothing = false;              // so that the purse shows what the game itself gives
    bool MakesPictures = false;            // as a window would, so that they count for the memory
    std::filesystem::path Data;            // a career that was begun in this folder goes on
    std::vector<std::string> GameOptions;  // for every start of the game: which server, which build
};

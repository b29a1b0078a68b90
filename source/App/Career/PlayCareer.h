#pragma once
#include "App/Career/CareerSettings.h"
#include <vector>

class CommandLine;

void AddCareerOptions(CommandLine& options, CareerSettings& settings);

// Plays without a window, prints the career's line and answers the program's status. Of the game's other options the
// words may hold --seed and --language only: a career always begins as a new player.
int PlayCareer(CareerSettings settings, const std::vector<std::string>& words);

#pragma once
#include "App/Career/CareerSettings.h"
#include <vector>

class CommandLine;

void AddCareerOptions(CommandLine& options, CareerSettings& settings);

// Plays without a window, prints the career's line and answers the program's status. Of the game's other options the
// words may hold only those that leave a new player as they are.
int PlayCareer(CareerSettings settings, const std::vector<std::string>& words);

#pragma once
#include "App/Launch.h"

class CommandLine;

// The options that show something other than the game; each sets Launch::Begin.
void AddModes(CommandLine& options, Launch& launch);

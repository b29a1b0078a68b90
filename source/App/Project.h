#pragma once
#include "App/Launch.h"

class CommandLine;

// The services that live as long as the program.
void ComposeProject(Scope& project, const Launch& launch);

// The options that show something other than the game; each sets Launch::Begin.
void AddModes(CommandLine& options, Launch& launch);

#pragma once
#include "App/Launch.h"

class CommandLine;

// The services that live as long as the program.
void ComposeProject(Scope& project, const Launch& launch);

// What else can be shown than the game: each is an option that sets Launch::Begin.
void AddModes(CommandLine& options, Launch& launch);

#pragma once
#include "App/Launch.h"

// The services that live as long as the program.
void ComposeProject(Scope& project, const Launch& launch);

#pragma once
#include "App/Launch.h"

// Plays without a window, as fast as it can. Time is counted in frames, so the same input gives the same pictures.
// The answer is the program's status: 1 when an error was logged.
int PlayHeadless(const Launch& launch);

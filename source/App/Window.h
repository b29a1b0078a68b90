#pragma once
#include "App/Launch.h"

// Plays in a window until it is closed. The answer is the program's status.
int PlayInWindow(const Launch& launch);

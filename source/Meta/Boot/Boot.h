#pragma once
#include "Common/Menu/Feature.h"

// The start of a run. Loading the scene "Loading" reads the player anew and opens the menu, also after a switch of
// accounts.
extern const Feature BootFeature;

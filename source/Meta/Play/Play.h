#pragma once
#include "Common/Menu/Feature.h"

// The way from the menu into a level: the play dialog and the small dialogs around it.
extern const Feature PlayFeature;

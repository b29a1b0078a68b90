#pragma once
#include "Common/Menu/Feature.h"

// The level tournament, the team chest, the team battle and the royal league: their widgets and dialogs.
extern const Feature TournamentFeature;

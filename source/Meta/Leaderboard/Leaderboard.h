#pragma once
#include "Common/Menu/Feature.h"

// The rankings tab, and the list and rows that other rankings build on.
extern const Feature LeaderboardFeature;

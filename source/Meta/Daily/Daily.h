#pragma once
#include "Common/Menu/Feature.h"

// A reward for every day on which the player comes, and larger ones along the month.
extern const Feature DailyFeature;

#pragma once
#include "Common/Menu/Feature.h"

// The rules of the longer goals, which levels and menu both ask: episodes and areas, the season pass, timed events.
extern const Feature ProgressFeature;

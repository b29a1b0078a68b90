#pragma once
#include "Common/Menu/Feature.h"

// How the menu shows prizes: flights to the counters, the chest, the pop-overs and the badge dialog.
extern const Feature RewardsFeature;

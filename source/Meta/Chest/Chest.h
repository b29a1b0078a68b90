#pragma once
#include "Common/Menu/Feature.h"

// The star chest of the early levels.
extern const Feature ChestFeature;

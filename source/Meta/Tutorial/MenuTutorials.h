#pragma once
#include "Common/Menu/Feature.h"

// The lessons that introduce each feature of the menu once.
extern const Feature MenuTutorialsFeature;

#pragma once
#include "Common/Menu/Feature.h"

// Settings, signing in, writing to the operators, and the check for a newer version.
extern const Feature AccountFeature;

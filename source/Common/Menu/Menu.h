#pragma once
#include "Common/Menu/Feature.h"

// What all features of the menu share: doors, messages, state and the kit.
extern const Feature MenuFeature;

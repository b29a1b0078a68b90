#pragma once
#include "Common/Menu/Feature.h"

// The pages of the menu, on which the other features hang their widgets.
extern const Feature HomeFeature;

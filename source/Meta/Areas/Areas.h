#pragma once
#include "Common/Menu/Feature.h"

// The episodes and their areas: painted scenes, lists, characters, and what is shown when one is completed.
extern const Feature AreasFeature;

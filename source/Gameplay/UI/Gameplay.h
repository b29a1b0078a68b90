#pragma once
#include "Common/Menu/Feature.h"

// The levels: pieces, board and everything around it, and their scene.
extern const Feature GameplayFeature;

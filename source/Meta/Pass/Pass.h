#pragma once
#include "Common/Menu/Feature.h"

// The season pass's widget and screens. Its rules are ZestlePassLogic's.
extern const Feature PassFeature;

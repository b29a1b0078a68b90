#pragma once
#include "Common/Menu/Feature.h"

// The player's own page, the profiles of others, and the editor of name, avatar and badge.
extern const Feature ProfileFeature;

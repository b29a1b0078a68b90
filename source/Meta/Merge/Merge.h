#pragma once
#include "Common/Menu/Feature.h"

// The screens around the merge board, and the home page's way to them.
extern const Feature MergeFeature;

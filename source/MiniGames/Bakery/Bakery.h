#pragma once
#include "Common/Menu/Feature.h"

extern const Feature BakeryFeature;

#pragma once
#include "Common/Menu/Feature.h"

// What is bought for money or for coins, and the counters of the wallet that lead there.
extern const Feature ShopFeature;

#pragma once
#include "Common/Menu/Feature.h"

// Adverts that are watched for a reward.
extern const Feature AdsFeature;

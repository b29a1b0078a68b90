#pragma once
#include "Common/Menu/Feature.h"

// What the game tells its operators and learns from them: events, reports, remote values, A/B tests.
extern const Feature AnalyticsFeature;

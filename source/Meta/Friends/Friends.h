#pragma once
#include "Common/Menu/Feature.h"

// Finding and inviting friends, their requests, and their ranking.
extern const Feature FriendsFeature;

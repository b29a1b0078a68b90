#pragma once
#include "Common/Menu/Feature.h"

// The team tab with its chat, the pages and dialogs around teams, and the lives that teammates have sent.
extern const Feature TeamsFeature;

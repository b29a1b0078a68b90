#pragma once
#include "Common/Menu/Feature.h"

// Notifications that the device shows while the game is closed.
extern const Feature PushFeature;

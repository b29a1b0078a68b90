#pragma once
#include "Common/Menu/Feature.h"

// What all mini-games share: their catalogue and scene, the way there and back, and the dialogs at both ends.
extern const Feature ArcadeFeature;

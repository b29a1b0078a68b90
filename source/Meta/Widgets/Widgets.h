#pragma once
#include "Common/Menu/Feature.h"

// What pages that show players and teams are made of: avatars, logos, rows, pickers and the name dialog.
extern const Feature WidgetsFeature;

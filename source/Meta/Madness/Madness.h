#pragma once
#include "Common/Menu/Feature.h"

// The two timed events, in which pieces of won levels are collected for prizes. MadnessLogic tells which one runs.
extern const Feature MadnessFeature;

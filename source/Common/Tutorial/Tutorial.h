#pragma once
#include "Common/Menu/Feature.h"

// The widgets that every tutorial is made of. Their factories belong to the project: whoever creates a widget
// disposes it.
extern const Feature TutorialFeature;

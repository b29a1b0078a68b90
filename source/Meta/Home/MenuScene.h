#pragma once
#include "Common/Menu/Feature.h"
#include <span>

// The scene of everything around the levels: its empty frame, what the features add to it, then its pages.
void ComposeMenuScene(Scope& menu, std::span<const Feature> features);

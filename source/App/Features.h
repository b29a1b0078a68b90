#pragma once
#include "Common/Menu/Feature.h"
#include <span>

// Every feature of the game, each after those that it uses.
std::span<const Feature> Features();

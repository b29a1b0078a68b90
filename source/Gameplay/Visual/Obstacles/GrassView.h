#pragma once
#include "Gameplay/Visual/Obstacles/HoneyView.h"

// Grass of any height grows together.
class GrassView : public HoneyView
{};

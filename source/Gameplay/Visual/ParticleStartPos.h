#pragma once
#include "Engine/Scene/Component.h"

// Marks where the trails of the end of a level begin.
class ParticleStartPos : public Component
{};

#pragma once
#include "Board/Level/LevelData.h"
#include "Engine/Services/Scope.h"

struct CurrentLevel;
class SceneObject;

// Fixes the next levels' generators, for tests and measurements.
// A service; without it every level has a seed of its own.
struct LevelSeed
{
    int Value = 0;
};

// The level that the player has reached. Also tells CurrentLevel what kind of level it is.
Core::LevelData ChooseLevel(const Scope& scene, CurrentLevel& current);

// One level with everything that lives as long as it: board, input, goals, its dialogs.
void ComposeLevel(Scope& level, SceneObject& place);

#pragma once
#include "Board/Level/LevelModel.h"
#include "Gameplay/Visual/GridView.h"

// The component classes of this room.
void AddBoardComponents(ComponentTypes& types);

// The messages of a level. Whoever is to hear the board's first ones is made between this and ComposeBoard.
void AddLevelTopics(Scope& level);

// One handler for each kind of change, in the order in which they are asked.
void AddAnimationHandlers(Scope& level);

// A whole match-three board below the given object: model, pieces, handlers and view. The level scene, the gallery and
// the tests all build it with this. It uses what the scope offers beside it (sounds, loading panel, CurrentLevel, ...).
GridView& ComposeBoard(Scope& level, SceneObject& place, const Core::LevelData& data, int seed,
    const Core::LevelModel::MakeRules& makeRules = {});

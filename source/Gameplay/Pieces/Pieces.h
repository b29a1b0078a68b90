#pragma once
#include "Engine/Scene/Scene.h"

// The component classes of this room.
void AddPieceComponents(ComponentTypes& types);

// Piece views and effects for one board. Their pools lie below its object and end with it.
void AddPieceFactories(Scope& level, SceneObject& board);

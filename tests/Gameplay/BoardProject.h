#pragma once
#include "Board/Pieces/BoardAssets.h"
#include "Common/Look/Look.h"
#include "Common/Sound/Sound.h"
#include "Common/Text/TextComponents.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Draw.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Motion/Clips.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Scene/Template.h"
#include "Gameplay/Launches/Launches.h"
#include "Gameplay/Pieces/Pieces.h"
#include "Gameplay/Visual/Board.h"

// As much of the game as pieces and boards need: no window, no menu, no server.
inline void ComposeBoardProject(Scope& project)
{
    auto& files = project.Add<Files>("build/board-tests", "assets");
    auto& assets = project.Add<Assets>(files);
    project.Add<Random>(1);
    auto& types = project.Add<ComponentTypes>();
    AddDrawingComponents(types);
    AddInterfaceComponents(types);
    AddTextComponents(types);
    AddMotionComponents(types);
    AddLookComponents(types);
    AddSoundComponents(types);
    AddPieceComponents(types);
    AddBoardComponents(types);
    AddLaunchComponents(types);
    project.Add<Motions>(project.Loop());
    project.Add<SceneTree>(project);
    AddDrawing(project, "node_modules");
    AddSound(project, "build/sounds", true);
    project.Add<Core::BoardAssets>(assets);
    Template::ReadFrom(assets, types);
}

#include "Gameplay/UI/Gameplay.h"
#include "Common/Scenes/SceneLoader.h"
#include "Gameplay/Launches/Launches.h"
#include "Gameplay/Pieces/Pieces.h"
#include "Gameplay/UI/LevelScene.h"
#include "Gameplay/Visual/Board.h"

const Feature GameplayFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            AddPieceComponents(types);
            AddBoardComponents(types);
            AddLaunchComponents(types);
            AddLevelSceneComponents(types);
        },
    .AddToProject = [](Scope& project) { project.Get<SceneLoader>().Add("Game", ComposeLevelScene); },
};

#include "MiniGames/Flappy/Flappy.h"
#include "MiniGames/Flappy/FlappyCourse.h"
#include "MiniGames/Flappy/FlappyManager.h"
#include "MiniGames/Flappy/FlappyMover.h"
#include "MiniGames/Flappy/FlappyPlayer.h"
#include "MiniGames/Flappy/FlappyUI.h"

const Feature FlappyFeature{.AddComponents = [](ComponentTypes& types) {
    types.Add<FlappyManager>();
    types.Add<FlappyCourse>();
    types.Add<FlappyMover>();
    types.Add<FlappyPlayer>();
    types.Add<FlappyUI>();
}};

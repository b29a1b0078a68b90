#include "MiniGames/JumpUpDirection/JumpUpDirection.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionManager.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionPlatform.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionPlayer.h"

static void AddJumpUpDirectionComponents(ComponentTypes& types)
{
    types.Add<JumpUpDirectionManager>();
    types.Add<JumpUpDirectionPlatform>();
    types.Add<JumpUpDirectionPlayer>();
}

const Feature JumpUpDirectionFeature{.AddComponents = AddJumpUpDirectionComponents};

#include "MiniGames/JumpUp/JumpUp.h"
#include "MiniGames/JumpUp/JumpUpEndZone.h"
#include "MiniGames/JumpUp/JumpUpManager.h"
#include "MiniGames/JumpUp/JumpUpPlayer.h"

static void AddJumpUpComponents(ComponentTypes& types)
{
    types.Add<JumpUpEndZone>();
    types.Add<JumpUpManager>();
    types.Add<JumpUpPlayer>();
}

const Feature JumpUpFeature{.AddComponents = AddJumpUpComponents};

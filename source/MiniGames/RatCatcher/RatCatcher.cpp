#include "MiniGames/RatCatcher/RatCatcher.h"
#include "MiniGames/RatCatcher/Rat.h"
#include "MiniGames/RatCatcher/RatCatcherManager.h"

static void AddRatCatcherComponents(ComponentTypes& types)
{
    types.Add<Rat>();
    types.Add<RatCatcherManager>();
}

const Feature RatCatcherFeature{.AddComponents = AddRatCatcherComponents};

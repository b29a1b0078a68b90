#include "MiniGames/Feeder/Feeder.h"
#include "Engine/Data/Random.h"
#include "MiniGames/Feeder/FeederManager.h"
#include "MiniGames/Feeder/FeederThumbnail.h"
#include "MiniGames/Feeder/FoodElement.h"
#include "MiniGames/Feeder/FoodSpawner.h"
#include "MiniGames/Feeder/HungryCharacter.h"
#include "MiniGames/Feeder/SwipeHint.h"
#include "MiniGames/Feeder/SwipeRecognizer.h"

static void AddFeederComponents(ComponentTypes& types)
{
    types.Add<FeederManager>();
    types.Add<FeederThumbnail>();
    types.Add<FoodElement>();
    types.Add<FoodSpawner>();
    types.Add<HungryCharacter>();
    types.Add<SwipeHint>();
    types.Add<SwipeRecognizer>();
}

static void AddFeederToProject(Scope& project)
{
    auto& data = project.Add<FeederData>(*project.Get<Assets>().Load<FeederData>("mini-games/feeder/foods"));
    data.SetNewFood(project.Get<Random>());  // the launcher starts the game without showing its thumbnail
}

const Feature FeederFeature{.AddComponents = AddFeederComponents, .AddToProject = AddFeederToProject};

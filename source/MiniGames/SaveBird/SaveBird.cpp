#include "MiniGames/SaveBird/SaveBird.h"
#include "MiniGames/SaveBird/SaveBirdBasket.h"
#include "MiniGames/SaveBird/SaveBirdItem.h"
#include "MiniGames/SaveBird/SaveBirdManager.h"

static void AddSaveBirdComponents(ComponentTypes& types)
{
    types.Add<SaveBirdBasket>();
    types.Add<SaveBirdItem>();
    types.Add<SaveBirdManager>();
}

const Feature SaveBirdFeature{.AddComponents = AddSaveBirdComponents};

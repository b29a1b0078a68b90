#include "MiniGames/Bakery/Bakery.h"
#include "Common/Text/Scrivo.h"
#include "MiniGames/Bakery/BakeryManager.h"
#include "MiniGames/Bakery/BakeryTutorial.h"
#include "MiniGames/Bakery/Bread.h"
#include "MiniGames/Bakery/BreadPlace.h"
#include "MiniGames/Bakery/Customer.h"
#include "MiniGames/Bakery/Kneader.h"
#include "MiniGames/Bakery/Oven.h"

static void AddBakeryComponents(ComponentTypes& types)
{
    types.Add<BakeryManager>();
    types.Add<BakeryTutorial>();
    types.Add<Bread>();
    types.Add<BreadPlace>();
    types.Add<Customer>();
    types.Add<Kneader>();
    types.Add<Oven>();
}

const Feature BakeryFeature{.AddComponents = AddBakeryComponents};

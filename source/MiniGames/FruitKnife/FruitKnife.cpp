#include "MiniGames/FruitKnife/FruitKnife.h"
#include "MiniGames/FruitKnife/FlameThrower.h"
#include "MiniGames/FruitKnife/FruitKnifeManager.h"

const Feature FruitKnifeFeature{.AddComponents = [](ComponentTypes& types) {
    types.Add<FlameThrower>();
    types.Add<FruitKnifeManager>();
}};

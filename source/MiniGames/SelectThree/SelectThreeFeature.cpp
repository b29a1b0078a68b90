#include "MiniGames/SelectThree/SelectThreeFeature.h"
#include "MiniGames/SelectThree/SelectThree.h"

const Feature SelectThreeFeature{.AddComponents = [](ComponentTypes& types) { types.Add<SelectThree>(); }};

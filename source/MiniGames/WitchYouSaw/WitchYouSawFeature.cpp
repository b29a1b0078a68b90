#include "MiniGames/WitchYouSaw/WitchYouSawFeature.h"
#include "MiniGames/WitchYouSaw/WitchYouSaw.h"

const Feature WitchYouSawFeature{.AddComponents = [](ComponentTypes& types) { types.Add<WitchYouSaw>(); }};

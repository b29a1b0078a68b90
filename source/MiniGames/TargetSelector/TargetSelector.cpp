#include "MiniGames/TargetSelector/TargetSelector.h"
#include "MiniGames/TargetSelector/TargetSelectorManager.h"

const Feature TargetSelectorFeature{.AddComponents = [](ComponentTypes& types) { types.Add<TargetSelectorManager>(); }};

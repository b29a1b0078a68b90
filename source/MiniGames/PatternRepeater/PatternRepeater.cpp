#include "MiniGames/PatternRepeater/PatternRepeater.h"
#include "MiniGames/PatternRepeater/PatternRepeaterManager.h"

const Feature PatternRepeaterFeature{
    .AddComponents = [](ComponentTypes& types) { types.Add<PatternRepeaterManager>(); }};

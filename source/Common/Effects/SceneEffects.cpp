#include "Common/Effects/SceneEffects.h"
#include "Common/Effects/AutoKill.h"
#include "Common/Effects/ChainLightning.h"
#include "Common/Effects/LoadAnimOnEnable.h"
#include "Common/Effects/MagicMirror.h"
#include "Common/Effects/RenderParticlesEffect.h"
#include "Engine/Scene/ComponentTypes.h"

void AddEffectComponents(ComponentTypes& types)
{
    types.Add<AutoKill>();
    types.Add<LoadAnimOnEnable>();
    types.Add<RenderParticlesEffect>();
    types.Add<MagicMirror>();
    types.Add<ChainLightning>();
}

#include "Common/Toolkit/Toolkit.h"
#include "Common/Toolkit/AnimatedUI.h"

void AddToolkitComponents(ComponentTypes& types)
{
    types.Add<AnimatedUIOptions>();
    types.Add<AnimatedUI>();
}

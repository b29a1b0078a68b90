#include "Meta/Areas/Character/WornSkin.h"

#include "Engine/Motion/Skeleton.h"

void WornSkin::LateUpdate()
{
    const bool bothPlay = !_scene->Current().empty() && !_wearer->Current().empty();  // else one may have no figure yet
    if (bothPlay) _wearer->At(_slot) = _scene->At(_slot);
}

void WornSkin::Fields(FieldList& f) { f.FIELDS(_scene, _wearer, _slot); }

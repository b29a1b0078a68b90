#include "Framework/Storage/LevelDef.h"
#include "Engine/Data/Fields.h"

void LevelDef::Fields(FieldList& f) { f("MaxLevel", MaxLevel); }

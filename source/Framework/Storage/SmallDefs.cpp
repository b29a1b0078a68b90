#include "Framework/Storage/SmallDefs.h"
#include "Engine/Data/Fields.h"

void TempDef::Fields(FieldList& f) { f("JsonData", JsonData); }
void LevelDef::Fields(FieldList& f) { f("MaxLevel", MaxLevel); }

#include "Framework/Storage/TempDef.h"
#include "Engine/Data/Fields.h"

void TempDef::Fields(FieldList& f) { f("JsonData", JsonData); }

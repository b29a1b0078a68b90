#include "Framework/Storage/MergeMagnetTime.h"
#include "Engine/Data/Fields.h"

void MergeMagnetTime::Fields(FieldList& f) { f("StartTs", StartTs)("EndTs", EndTs); }

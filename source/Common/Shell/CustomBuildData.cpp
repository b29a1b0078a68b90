#include "Common/Shell/CustomBuildData.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(StoreType) { return EnumTable<StoreType>(); }

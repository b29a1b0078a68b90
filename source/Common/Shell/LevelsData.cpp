#include "Common/Shell/LevelsData.h"
#include "Common/Shell/CustomBuildData.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(LevelDifficulty) { return EnumTable<LevelDifficulty>(); }
const NameTable& NamesOf(StoreType) { return EnumTable<StoreType>(); }

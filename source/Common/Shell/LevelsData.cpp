#include "Common/Shell/LevelsData.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(LevelDifficulty) { return EnumTable<LevelDifficulty>(); }

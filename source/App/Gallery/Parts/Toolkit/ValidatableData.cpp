#include "App/Gallery/Parts/Toolkit/ValidatableData.h"
#include "Engine/Data/Fields.h"

void ValidatableDataOptions::Fields(FieldList& f)
{
    f.FIELDS(_allowInNonDevBuilds, _validatePackageName, _targetPackageName, _validatePlatform, _targetPlatform,
        _checkScriptingDefineSymbols, _scriptingDefineSymbols);
}

void ValidatableData::Fields(FieldList& f) { f.FIELDS(_validatableData); }

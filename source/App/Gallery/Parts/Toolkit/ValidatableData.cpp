#include "App/Gallery/Parts/Toolkit/ValidatableData.h"
#include "Engine/Data/Fields.h"

void ValidatableDataOptions::Fields(FieldList& f)
{
    f("_allowInNonDevBuilds", _allowInNonDevBuilds);
    f("_validatePackageName", _validatePackageName)("_targetPackageName", _targetPackageName);
    f("_validatePlatform", _validatePlatform)("_targetPlatform", _targetPlatform);
    f("_checkScriptingDefineSymbols", _checkScriptingDefineSymbols)("_scriptingDefineSymbols", _scriptingDefineSymbols);
}

void ValidatableData::Fields(FieldList& f) { f("_validatableData", _validatableData); }

#pragma once
#include "Engine/Data/Fields.h"

// For which builds of the game an asset is meant. By default for all.
struct ValidatableDataOptions
{
    bool AllowInNonDevBuilds = true;
    bool ValidatePackageName = false;
    std::string TargetPackageName;
    bool ValidatePlatform = false;
    std::string TargetPlatform;
    bool CheckScriptingDefineSymbols = false;
    std::vector<std::string> ScriptingDefineSymbols;

    void Fields(FieldList& f)
    {
        f("_allowInNonDevBuilds", AllowInNonDevBuilds);
        f("_validatePackageName", ValidatePackageName)("_targetPackageName", TargetPackageName);
        f("_validatePlatform", ValidatePlatform)("_targetPlatform", TargetPlatform);
        f("_checkScriptingDefineSymbols", CheckScriptingDefineSymbols);
        f("_scriptingDefineSymbols", ScriptingDefineSymbols);
    }
};

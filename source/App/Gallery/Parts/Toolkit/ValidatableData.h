#pragma once
#include <string>
#include <vector>

class FieldList;

// For which builds of the game an asset is meant.
class IValidatableData
{
public:
    virtual bool ValidatePackageName() const = 0;
    virtual const std::string& TargetPackageName() const = 0;
    virtual bool ValidatePlatform() const = 0;
    virtual int TargetPlatform() const = 0;
    virtual bool AllowInNonDevBuilds() const = 0;
    virtual bool CheckScriptingDefineSymbols() const = 0;
    virtual const std::vector<std::string>& ScriptingDefineSymbols() const = 0;

protected:
    ~IValidatableData() = default;
};

// By default an asset is meant for all builds.
class ValidatableDataOptions final : public IValidatableData
{
public:
    bool ValidatePackageName() const override { return _validatePackageName; }
    const std::string& TargetPackageName() const override { return _targetPackageName; }
    bool ValidatePlatform() const override { return _validatePlatform; }
    int TargetPlatform() const override { return 0; }  // a running game has no numbers for platforms
    bool AllowInNonDevBuilds() const override { return _allowInNonDevBuilds; }
    bool CheckScriptingDefineSymbols() const override { return _checkScriptingDefineSymbols; }
    const std::vector<std::string>& ScriptingDefineSymbols() const override { return _scriptingDefineSymbols; }

    void Fields(FieldList& f);

private:
    bool _allowInNonDevBuilds = true, _validatePackageName = false, _validatePlatform = false;
    bool _checkScriptingDefineSymbols = false;
    std::string _targetPackageName, _targetPlatform;
    std::vector<std::string> _scriptingDefineSymbols;
};

// The base of an asset that carries such options. They are seen through the interface only.
class ValidatableData
{
public:
    operator const IValidatableData&() const { return _validatableData; }
    void Fields(FieldList& f);

private:
    ValidatableDataOptions _validatableData;
};

/*
 * Looks up authored JSON constants by key and hands them out by type. The getters go through At,
 * which answers an empty value for an unknown key, so that a missing constant and one of the wrong
 * kind both end in the default.
 */
#include "Framework/Utility/StaticVariables.h"

const Json& StaticVariables::At(std::string_view key) const
{
    // Static, because At returns a reference that must outlive the call.
    static const Json none;
    auto found = _variables.find(key);
    return found == _variables.end() ? none : found->second;
}

std::string StaticVariables::GetString(std::string_view key, std::string defaultValue) const
{
    const Json& value = At(key);
    return value.IsText() ? value.AsText() : defaultValue;
}

int32_t StaticVariables::GetInt(std::string_view key, int32_t defaultValue) const
{
    const Json& value = At(key);
    return value.Type() == Json::Kind::Whole ? int32_t(value.AsWhole()) : defaultValue;
}

float StaticVariables::GetFloat(std::string_view key, float defaultValue) const
{
    const Json& value = At(key);
    // A constant of kind Whole gives the default here, just as one of kind Number does in GetInt.
    return value.Type() == Json::Kind::Number ? float(value.AsNumber()) : defaultValue;
}

bool StaticVariables::GetBool(std::string_view key, bool defaultValue) const { return At(key).AsBool(defaultValue); }
std::string StaticVariables::GetLocalizedString(std::string_view key) const { return Inner(key, "Text").AsText(); }

std::shared_ptr<const StaticVariables> StaticVariables::GetNestedVariablesGroup(std::string_view key) const
{
    const Json& group = Inner(key, "Group");
    if (!group.IsObject()) return nullptr;
    // Each call builds a new object from the JSON, so callers should keep the result rather than
    // ask repeatedly.
    auto nested = std::make_shared<StaticVariables>();
    FromJson(*nested, group);
    return nested;
}

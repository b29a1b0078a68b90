#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Data/OrderedMap.h"

// Authored constants by key. Nothing is converted: asked for as another kind, a constant is absent.
//
//     { "DeveloperID": "…", "Coin_Icon": "icons/coin", "Tries": 3, "Pause": 0.5, "IsOpen": true,
//       "Frame": { "Object": "frames/gold" }, "Title": { "Text": "ShopTitle" }, "Colours": { "Group": { … } } }
class StaticVariables
{
public:
    std::string GetString(std::string_view key, std::string defaultValue = "") const;
    int32_t GetInt(std::string_view key, int32_t defaultValue = 0) const;
    float GetFloat(std::string_view key, float defaultValue = 0) const;
    bool GetBool(std::string_view key, bool defaultValue = false) const;
    std::string GetLocalizedString(std::string_view key) const;  // the text's key; empty when absent
    std::shared_ptr<const StaticVariables> GetNestedVariablesGroup(std::string_view key) const;

    template <class T>
    std::shared_ptr<const T> GetObject(
        std::string_view key, Assets& assets, std::shared_ptr<const T> defaultValue = nullptr) const
    {
        const std::string& address = Inner(key, "Object").AsText();
        return address.empty() ? defaultValue : assets.Load<T>(address);
    }
    // The asset whose address is the text under the key; none when there is no text.
    template <class T> std::shared_ptr<const T> GetAddressableVariable(std::string_view key, Assets& assets) const
    {
        std::string address = GetString(key);
        return address.empty() ? nullptr : assets.Load<T>(address);
    }
    void Fields(FieldList& f) { f.Rest(_variables); }

private:
    const Json& At(std::string_view key) const;
    const Json& Inner(std::string_view key, std::string_view kind) const { return At(key)[kind]; }
    OrderedMap<std::string, Json> _variables;
};

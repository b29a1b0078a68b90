#pragma once
#include "Common/Text/Language.h"
#include "Engine/Services/Service.h"
#include <optional>
#include <set>

// The texts that code shows to the player, in the selected language.
class DynamicTexts : public Object, public IStart
{
public:
    explicit DynamicTexts(Language& language) : _language(language) {}

    void Initialize();
    bool Has(std::string_view key) const { return _stringTable && _stringTable->contains(key); }
    std::optional<std::string> operator[](std::string_view key) const;                    // logs an unknown key, once
    std::string GetText(std::string_view key, std::string_view defaultValue = {}) const;  // also for an empty text
    std::string GetText(std::string_view key, int number) const;  // with the number where the text has a "#"

private:
    void Start() override { Initialize(); }
    void LoadStringTable();
    void OnSelectedLocaleChanged(const LanguageChanged&) { LoadStringTable(); }

    const std::string _dynamicTextTableName = "DynamicText";
    Language& _language;
    std::shared_ptr<const StringTable> _stringTable;  // none before the scope has started
    mutable std::set<std::string> _missedKeys;
};

#pragma once
#include "Common/Text/Language.h"
#include "Engine/Services/Service.h"
#include <optional>

// The texts that code shows to the player, in the selected language.
class DynamicTexts : public Object, public IStart
{
public:
    explicit DynamicTexts(Language& language) : _language(language) {}

    void Initialize();
    std::optional<std::string> operator[](std::string_view key) const;               // none for an unknown key
    std::string GetText(std::string_view key, std::string_view defaultValue) const;  // also for an empty text
    std::string GetText(std::string_view key, int number) const;  // with the number where the text has a "#"

private:
    void Start() override { Initialize(); }
    void LoadStringTable();
    void OnSelectedLocaleChanged(const LanguageChanged&) { LoadStringTable(); }

    const std::string _dynamicTextTableName = "DynamicText";
    Language& _language;
    std::shared_ptr<const StringTable> _stringTable;  // none before the scope has started
};

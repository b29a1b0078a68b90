#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"

void DynamicTexts::Initialize()
{
    _language.Changed.Subscribe(Life(), [this](const LanguageChanged& change) { OnSelectedLocaleChanged(change); });
    LoadStringTable();
}

void DynamicTexts::LoadStringTable() { _stringTable = _language.Table(_dynamicTextTableName); }

std::optional<std::string> DynamicTexts::operator[](std::string_view key) const
{
    if (!_stringTable) return "";
    auto text = _stringTable->find(key);
    if (text != _stringTable->end()) return text->second;
    if (!key.empty() && _missedKeys.emplace(key).second)
        Log::Error("No text {0} in {1}, {2}", key, _dynamicTextTableName, _language.Code());
    return std::nullopt;
}

std::string DynamicTexts::GetText(std::string_view key, std::string_view defaultValue) const
{
    std::optional<std::string> text = (*this)[key];
    return text && !text->empty() ? *text : std::string(defaultValue);
}

std::string DynamicTexts::GetText(std::string_view key, int number) const
{
    return FillIn(GetText(key, "#"), std::to_string(number));
}

#include "Common/Text/Language.h"

Language::Language(Assets& assets, std::string code) : _assets(assets), _code(std::move(code)) { Load(); }

void Language::Select(const std::string& code)
{
    if (code == _code) return;
    const std::string before = std::exchange(_code, code);
    try
    {
        Load();
    }
    catch (...)
    {
        _code = before;  // the old language's texts are still loaded
        throw;
    }
    Changed.Publish({code});
}

void Language::Load()
{
    std::map<std::string, StringTable> tables;
    for (const std::string& address : _assets.In("texts/" + _code))
    {
        const Json file = _assets.ReadJson(address);
        for (const auto& [name, texts] : file.Members())
            for (const auto& [key, text] : texts.Members())
                if (!tables[name].emplace(key, text.AsText()).second)
                    throw BadData(address + ": two texts are named " + key);
    }
    _tables.clear();
    for (auto& [name, table] : tables) _tables.emplace(name, std::make_shared<const StringTable>(std::move(table)));
}

std::shared_ptr<const StringTable> Language::Table(std::string_view name) const
{
    auto table = _tables.find(name);
    return table == _tables.end() ? nullptr : table->second;
}

std::string Language::Number(int64_t value) const
{
    std::string digits = std::to_string(value < 0 ? -uint64_t(value) : uint64_t(value));
    for (size_t from = digits.size(); from > 3;) digits.insert(from -= 3, ",");
    return Digits((value < 0 ? "-" : "") + digits);
}

std::string Language::Digits(std::string text) const
{
    if (!IsRightToLeft()) return text;
    const auto isDigit = [&](size_t i) { return i < text.size() && text[i] >= '0' && text[i] <= '9'; };
    std::string own;
    for (size_t i = 0; i < text.size(); ++i)
        if (const char sign = text[i]; isDigit(i)) own += {'\xdb', char('\xb0' + (sign - '0'))};  // U+06F0 and on
        else if (sign == ',') own += "٬";
        else if (sign == '%') own += "٪";
        else if (sign == 'x' && (isDigit(i + 1) || isDigit(i - 1))) own += "×";  // else a player's letter
        else own += sign;
    return own;
}

#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Services/Topic.h"

using StringTable = std::map<std::string, std::string, std::less<>>;

struct LanguageChanged
{
    std::string Code;
};

// The language the game is shown in, and its texts: every file of the folder texts/<code> holds tables of texts by key,
// and tables of one name are one.
class Language : public Object
{
public:
    Language(Assets& assets, std::string code);

    const std::string& Code() const { return _code; }  // "fa" or "en"
    bool IsRightToLeft() const { return _code == "fa"; }
    void Select(const std::string& code);
    std::string Number(int64_t value) const;     // 1,250 or ۱٬۲۵۰
    std::string Digits(std::string text) const;  // a text of digits and signs, such as a time, in those of the language
    std::shared_ptr<const StringTable> Table(std::string_view name) const;  // none when the language has no such table

    Topic<LanguageChanged> Changed;

private:
    void Load();

    Assets& _assets;
    std::string _code;
    std::map<std::string, std::shared_ptr<const StringTable>, std::less<>> _tables;
};

#include "Server/Database/SearchForm.h"
#include "Engine/Base/Utf8.h"
#include <algorithm>
#include <locale>

namespace Server
{
static char32_t SmallLetter(char32_t letter)
{
    static const std::locale unicode("C.UTF-8");
    return char32_t(std::tolower(wchar_t(letter), unicode));
}

std::string SearchForm(std::string_view name)
{
    std::u32string letters = FromUtf8(name);
    std::erase_if(letters, [](char32_t letter) { return letter == U' ' || letter == U'\u200c'; });
    std::ranges::transform(letters, letters.begin(), SmallLetter);
    std::ranges::replace(letters, U'ي', U'ی');
    std::ranges::replace(letters, U'ك', U'ک');
    return ToUtf8(letters);
}
}  // namespace Server

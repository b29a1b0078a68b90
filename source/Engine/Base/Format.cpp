#include "Engine/Base/Format.h"
#include <algorithm>
#include <charconv>
#include <cmath>

namespace
{

constexpr char GroupSeparator = ' ';

struct NumberStyle
{
    size_t Digits = 1, Decimals = 0, MostDecimals = 0;
    bool InGroups = false;

    explicit NumberStyle(std::string_view style)
    {
        if (style.starts_with('N'))
        {
            InGroups = true;
            std::from_chars(style.data() + 1, style.data() + style.size(), Decimals);
            MostDecimals = Decimals;
            return;
        }
        size_t point = std::min(style.find('.'), style.size());
        Digits = size_t(std::count(style.begin(), style.begin() + point, '0'));
        Decimals = size_t(std::count(style.begin() + point, style.end(), '0'));
        MostDecimals = Decimals + size_t(std::count(style.begin() + point, style.end(), '#'));
    }
};

template <class T, class... Options>
std::string_view Write(char (&room)[400], T value, Options... options)
{
    return {room, size_t(std::to_chars(room, room + sizeof room, value, options...).ptr - room)};
}

void AppendNumber(std::string& text, std::string_view number, const NumberStyle& style)
{
    bool isNegative = number.starts_with('-');
    if (isNegative) number.remove_prefix(1);
    size_t point = std::min(number.find('.'), number.size());
    std::string whole(number.substr(0, point)), decimals(number.substr(std::min(point + 1, number.size())));

    while (decimals.size() > style.Decimals && decimals.back() == '0') decimals.pop_back();
    decimals.resize(std::max(decimals.size(), style.Decimals), '0');
    if (whole.size() < style.Digits) whole.insert(0, style.Digits - whole.size(), '0');
    bool isZero = (whole + decimals).find_first_not_of('0') == std::string::npos;
    if (style.InGroups)
        for (size_t at = whole.size(); at > 3;) whole.insert(at -= 3, 1, GroupSeparator);

    if (isNegative && !isZero) text += '-';
    text += whole;
    if (!decimals.empty()) text += '.' + decimals;
}

}

void FormatValue::AppendTo(std::string& text, std::string_view style) const
{
    char room[400];                                             // the longest double has 309 digits before its point
    if (_kind == Kind::Text) text += _text;
    else if (_kind == Kind::Whole || _kind == Kind::Unsigned)
    {
        std::string_view number = _kind == Kind::Whole ? Write(room, _whole) : Write(room, uint64_t(_whole));
        if (style.empty()) text += number;
        else AppendNumber(text, number, NumberStyle(style));
    }
    else if (!std::isfinite(_real)) text += Write(room, _real);
    else if (style.empty() && std::abs(_real) < 1e15 && _real == std::floor(_real)) text += Write(room, int64_t(_real));
    else if (style.empty() && _kind == Kind::Float) text += Write(room, float(_real));
    else if (style.empty()) text += Write(room, _real);
    else
    {
        NumberStyle number(style);
        AppendNumber(text, Write(room, _real, std::chars_format::fixed, int(std::min<size_t>(number.MostDecimals, 20))), number);
    }
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values)
{
    std::string text;
    text.reserve(pattern.size() + 16 * values.size());
    for (size_t at = 0; at < pattern.size();)
    {
        size_t open = std::min(pattern.find('{', at), pattern.size());
        text += pattern.substr(at, open - at);
        size_t close = pattern.find('}', open);
        if (close == std::string_view::npos) return text += pattern.substr(open);

        size_t index = 0;
        auto [end, error] = std::from_chars(pattern.data() + open + 1, pattern.data() + close, index);
        std::string_view style(end, size_t(pattern.data() + close - end));
        if (error == std::errc() && index < values.size() && (style.empty() || style[0] == ':'))
        {
            values.begin()[index].AppendTo(text, style.empty() ? style : style.substr(1));
            at = close + 1;
        }
        else text += pattern[open], at = open + 1;
    }
    return text;
}

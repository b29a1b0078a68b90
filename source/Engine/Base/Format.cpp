#include "Engine/Base/Format.h"
#include <algorithm>
#include <charconv>
#include <cmath>

namespace
{
template <class N> std::string Shortest(N value)
{
    char buffer[64];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

// The digits of a value that is not negative, halves rounded away from zero.
std::string Fixed(double value, int decimals)
{
    // Rounds what is written (0.125 or 2.675), not the binary number just beside it.
    std::string text = Shortest(value);
    if (size_t point = text.find('.');
        point != text.npos && text.find('e') == text.npos && text.size() - point - 1 > size_t(decimals))
    {
        bool up = text[point + 1 + decimals] >= '5';
        text.resize(point + 1 + decimals);
        for (size_t i = text.size(); up && i-- > 0;)
        {
            if (text[i] == '.') continue;
            up = text[i] == '9';
            text[i] = up ? '0' : char(text[i] + 1);
        }
        if (up) text.insert(0, "1");
        if (decimals == 0) text.pop_back();
        return text;
    }
    char buffer[512];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed, decimals).ptr};
}

void PrintNumber(std::string& to, double value, std::string whole, std::string_view format)
{
    bool grouped = format.starts_with('N');
    int least = 0, most = 0, digits = 1;  // decimals; leading zeros
    if (grouped)
        for (char c : format.substr(1)) least = most = std::min(most * 10 + (c >= '0' && c <= '9' ? c - '0' : 0), 15);
    else
    {
        size_t point = std::min(format.find('.'), format.size());
        digits = int(std::count(format.begin(), format.begin() + point, '0'));
        for (char c : format.substr(std::min(point + 1, format.size()))) c == '0' ? least = ++most : ++most;
        most = std::min(most, 15);
    }

    std::string text = whole.empty() ? Fixed(std::abs(value), most) : whole;
    size_t point = std::min(text.find('.'), text.size());
    if (point == text.size() && least > 0) text += '.';
    while (text.size() - point < size_t(least) + 1 && least > 0) text += '0';
    while (text.size() > point + 1 + least && text.back() == '0') text.pop_back();
    if (text.back() == '.') text.pop_back();
    if (int(point) < digits) text.insert(0, digits - point, '0');
    if (digits == 0 && text.starts_with('0') && text.size() > 1) text.erase(0, 1);
    if (grouped)
        for (int i = int(point) - 3; i > 0; i -= 3) text.insert(i, " ");
    bool zero = text.find_first_not_of("0. ") == text.npos;
    if (value < 0 && !zero) to += '-';
    to += text;
}
}  // namespace

void FormatValue::Print(std::string& to, std::string_view format) const
{
    std::visit(
        [&](auto value) {
            using T = decltype(value);
            if constexpr (std::same_as<T, std::string_view>) to += value;
            else if (std::floating_point<T> && !std::isfinite(double(value)))
                to += std::isnan(double(value)) ? "NaN" : value > 0 ? "∞" : "-∞";
            else if (format.empty()) to += Shortest(value);
            else if constexpr (std::integral<T>)
            {
                std::string digits = Shortest(value);
                PrintNumber(to, double(value), digits.substr(digits[0] == '-'), format);
            }
            else if constexpr (std::same_as<T, float>)
            {
                double exact = 0;  // the number a player would write, not its binary neighbour
                std::string text = Shortest(value);
                std::from_chars(text.data(), text.data() + text.size(), exact);
                PrintNumber(to, exact, "", format);
            }
            else PrintNumber(to, value, "", format);
        },
        _value);
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values)
{
    std::string text;
    for (size_t i = 0; i < pattern.size(); ++i)
    {
        char c = pattern[i];
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) text += pattern[i++];
        else if (size_t end = pattern.find('}', i); c == '{' && end != pattern.npos)
        {
            size_t place = 0;
            auto [stop, error] = std::from_chars(pattern.data() + i + 1, pattern.data() + end, place);
            bool known = error == std::errc() && place < values.size() && (*stop == ':' || *stop == '}');
            if (!known) text += pattern.substr(i, end - i + 1);
            else
                values.begin()[place].Print(text, *stop == ':' ? std::string_view(stop + 1, pattern.data() + end) : "");
            i = end;
        }
        else text += c;
    }
    return text;
}

#pragma once
#include <array>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

// How far the names of an enumeration are looked up: one more than its largest value.
template <class E>
inline constexpr int EnumLimit = 32;

namespace EnumDetail
{
// The compiler writes a named value as "Place::Name" and any other as "(Place)8".
template <auto Value>
constexpr std::string_view NameOfValue()
{
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("Value = ") + 8);
    text.remove_suffix(1);
    return text.front() == '(' ? std::string_view() : text.substr(text.rfind(':') + 1);
}

template <class E, size_t... I>
constexpr auto AllNames(std::index_sequence<I...>)
{
    return std::array<std::string_view, sizeof...(I)>{NameOfValue<E(I)>()...};
}
}  // namespace EnumDetail

// The names of an enumeration by value; a value without name has an empty one.
template <class E>
inline constexpr auto EnumNames = EnumDetail::AllNames<E>(std::make_index_sequence<EnumLimit<E>>());

// The name, or the number of a value without one.
template <class E>
std::string NameOf(E value)
{
    auto number = (long long)value;
    if (number >= 0 && number < EnumLimit<E> && !EnumNames<E>[size_t(number)].empty())
        return std::string(EnumNames<E>[size_t(number)]);
    return std::to_string(number);
}

// By name, letter for letter, or by number.
template <class E>
std::optional<E> ParseEnum(std::string_view text)
{
    for (size_t i = 0; i < EnumNames<E>.size(); ++i)
        if (!text.empty() && EnumNames<E>[i] == text) return E(i);
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return E(number);
}

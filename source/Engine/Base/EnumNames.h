#pragma once
#include <array>
#include <string_view>
#include <utility>

// How far the names of an enumeration are looked up: one more than its largest value.
template <class E> inline constexpr int EnumLimit = 32;

namespace EnumDetail
{
// The compiler writes a named value as "Place::Name" and any other as "(Place)8".
template <auto Value> constexpr std::string_view NameOfValue()
{
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("Value = ") + 8);
    text.remove_suffix(1);
    return text.front() == '(' ? std::string_view() : text.substr(text.rfind(':') + 1);
}

template <class E, size_t... I> constexpr auto AllNames(std::index_sequence<I...>)
{
    return std::array<std::string_view, sizeof...(I)>{NameOfValue<E(I)>()...};
}
}  // namespace EnumDetail

// The names of an enumeration by value, taken from its declaration; a value without name has an empty one.
template <class E> inline constexpr auto EnumNames = EnumDetail::AllNames<E>(std::make_index_sequence<EnumLimit<E>>());

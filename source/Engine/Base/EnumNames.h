#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <string_view>
#include <type_traits>
#include <utility>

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

constexpr int Block = 32;

// One more than the largest value with a name. Values are tried in blocks, up to one without any name.
template <class E, int From = 0, int... I> constexpr int EndOfNames(std::integer_sequence<int, I...> block)
{
    constexpr int end = std::max({(NameOfValue<E(From + I)>().empty() ? 0 : From + I + 1)...});
    constexpr int64_t most = std::numeric_limits<std::underlying_type_t<E>>::max();
    if constexpr (end == 0 || From + Block > most) return end;
    else return std::max(end, EndOfNames<E, From + Block>(block));
}
}  // namespace EnumDetail

// How far the names of an enumeration are looked up, found from its declaration: all its names, and so many values at
// least.
template <class E>
inline constexpr int EnumLimit =
    std::max(EnumDetail::Block, EnumDetail::EndOfNames<E>(std::make_integer_sequence<int, EnumDetail::Block>()));

// The names of an enumeration by value, taken from its declaration; a value without name has an empty one.
template <class E> inline constexpr auto EnumNames = EnumDetail::AllNames<E>(std::make_index_sequence<EnumLimit<E>>());

#pragma once
#include <charconv>
#include <cstdint>
#include <optional>
#include <string_view>

// The number that the whole text stands for; none if it is anything else, or does not fit.
template <class Number = int64_t> std::optional<Number> ParseNumber(std::string_view text)
{
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

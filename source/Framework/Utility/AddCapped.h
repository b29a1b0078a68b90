#pragma once
#include <concepts>
#include <limits>

// A sum that stops at the largest or smallest number: amounts and times may come from a damaged document.
template <std::signed_integral N> constexpr N AddCapped(N a, std::type_identity_t<N> b)
{
    N sum = 0;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b > 0 ? std::numeric_limits<N>::max() : std::numeric_limits<N>::min();
}

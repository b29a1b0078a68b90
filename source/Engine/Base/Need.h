#pragma once
#include <stdexcept>
#include <string>

// Dereferences any pointer-like value, and throws when it is empty: missing data ends one flow, never the program.
template <class P> auto& Need(P&& pointer, const std::string& name)
{
    if (!pointer) throw std::runtime_error(name + " is missing");
    return *pointer;
}

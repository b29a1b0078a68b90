#pragma once
#include <stdexcept>
#include <string>

// What must be there, from any pointer-like value. Missing data ends one flow, never the program.
template <class P> auto& Need(P&& pointer, const std::string& name)
{
    if (!pointer) throw std::runtime_error(name + " is missing");
    return *pointer;
}

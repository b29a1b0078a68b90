#pragma once
#include <stdexcept>

// A request that the rules of wallet or events refuse. Nothing has changed.
struct RuleViolation : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

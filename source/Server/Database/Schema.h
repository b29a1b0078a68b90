#pragma once
#include <span>

namespace Server
{
// Step n takes a database from version n to n + 1. A released step never changes: add another.
std::span<const char* const> SchemaSteps();
}  // namespace Server

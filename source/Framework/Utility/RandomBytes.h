#pragma once
#include <string>

// That nobody can guess, for keys. Throws when the system gives none.
std::string RandomBytes(size_t count);

#pragma once
#include "Engine/Data/Json.h"

// A template that names an object which its base does not have adds a new one, so a slip in a name would change nothing
// and say nothing. Throws BadData for a new object whose name is one letter away from an object of the base that the
// template leaves alone. One with a base of its own is meant to be new.
void RefuseMisspeltObjects(const Json& base, const Json& over, const std::string& file);

#pragma once
#include <string>

class Scope;

// Lays pieces out in cells, to look at them: "all", or names such as "Blue Box03". After a slash what they shall do,
// again and again: "Blue Box03/Damage". A number after a name is a health: "Box03:1".
void ShowPieces(Scope& project, const std::string& wanted);

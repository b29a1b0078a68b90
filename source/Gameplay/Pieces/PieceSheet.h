#pragma once
#include <string>

class Scope;

// Lays pieces out in cells, to look at them: "all", or names such as "Blue Box03". A number after a name is a health:
// "Box03:1". After a slash stands what the piece does again and again, with those before it that have no motion of
// their own: "Blue Box03/Damage Bomb/Launch".
void ShowPieces(Scope& project, const std::string& wanted);

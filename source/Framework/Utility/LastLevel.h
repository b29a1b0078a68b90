#pragma once
#include "Engine/Data/Json.h"

class Assets;

// How many levels the road has. Authored texts that depend on it say "LastLevel" in place of the number, so that a new
// level is listed in assets/settings/levels.json and nowhere else.
int32_t CountLevels(const Assets& assets);

// With the number wherever the text says "LastLevel".
Json WithLastLevel(Json authored, const Assets& assets);

#pragma once
#include "Engine/Data/Names.h"

// In which order items and pages follow one another.
enum class HorizontalDirection : uint8_t { Left_Right, Right_Left };
enum class VerticalDirection : uint8_t { Top_Down, Down_Top };
const NameTable& NamesOf(HorizontalDirection);
const NameTable& NamesOf(VerticalDirection);

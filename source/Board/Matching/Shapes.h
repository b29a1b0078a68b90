#pragma once
#include <cstdint>

namespace Core
{
// What a match looks like.
enum class Shapes : uint8_t {
    None,
    Square,
    LShape,
    TShape,
    FourinhorizontalRow,
    FourinverticalRow,
    FiveinRow,
    Three,
    Plus,
    Two
};
}  // namespace Core

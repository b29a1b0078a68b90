#pragma once
#include <array>
#include <cstdint>

enum class HungryCharacterType : uint8_t { None, Left, Right, Trash };

// Decides whom each food is made for: mostly the right side, and never the left three times in a row while the right
// is hungry.
class FeedingOrder
{
public:
    static constexpr int Draws = 3;

    HungryCharacterType Next(int draw, bool leftIsHungry, bool rightIsHungry);  // for a draw from 0, below Draws

private:
    std::array<HungryCharacterType, 2> _latestFoods{};
};

#include "MiniGames/Feeder/FeedingOrder.h"

HungryCharacterType FeedingOrder::Next(int draw, bool leftIsHungry, bool rightIsHungry)
{
    using enum HungryCharacterType;
    auto drawn = HungryCharacterType(draw);
    if (drawn == _latestFoods[0] && drawn == _latestFoods[1]) drawn = drawn == Left ? Right : Left;

    HungryCharacterType side = drawn == Left ? Left : Right;
    if (!(side == Left ? leftIsHungry : rightIsHungry)) side = leftIsHungry ? Left : Right;
    _latestFoods = {_latestFoods[1], side};
    return side;
}

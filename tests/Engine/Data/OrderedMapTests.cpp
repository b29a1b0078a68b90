#include "Engine/Data/Fields.h"
#include "Engine/Data/OrderedMap.h"
#include <gtest/gtest.h>
#include <map>

namespace
{
std::string Walk(const OrderedSet<int>& set)
{
    std::string text;
    for (int i : set) text += std::to_string(i) + " ";
    return text;
}
}  // namespace

TEST(OrderedMap, IsWalkedInOrderAndTheLastFreedPlaceIsTakenFirst)
{
    OrderedSet<int> set{5, 3, 9, 1, 7};
    set.erase(3);
    set.erase(1);
    set.insert(20);
    EXPECT_EQ(Walk(set), "5 9 20 7 ");
    set.insert(21);
    set.insert(22);
    EXPECT_EQ(Walk(set), "5 21 9 20 7 22 ");
    OrderedSet<int> copy = set;
    for (auto it = copy.begin(); it != copy.end();) it = copy.erase(it);
    EXPECT_TRUE(copy.empty());
    copy.insert(1);  // emptied one by one, the freed places still count
    copy.insert(2);
    EXPECT_EQ(Walk(copy), "2 1 ");
    copy.clear();
    copy.insert(1);
    copy.insert(2);
    EXPECT_EQ(Walk(copy), "1 2 ");
}

TEST(OrderedMap, HoldsWhatAnOrdinaryMapHolds)
{
    std::map<std::string, int> expected;
    OrderedMap<std::string, int> map, target;
    uint32_t draw = 1;
    for (int i = 0; i < 20'000; ++i)
    {
        draw = draw * 1664525 + 1013904223;
        std::string key = std::to_string(draw >> 23);
        if (draw & 1024) EXPECT_EQ(map.erase(key), expected.erase(key));
        else map[key] = expected[key] = i;
        if (i % 5000 == 0) target = map;
    }
    target = map;
    EXPECT_EQ(target, map);
    std::map<std::string, int> held;
    for (const auto& [key, value] : target) held[key] = value;
    EXPECT_EQ(held, expected);
    for (auto it = target.begin(); it != target.end();) it = it->second % 2 ? target.erase(it) : ++it;
    EXPECT_EQ(long(target.size()),
        std::count_if(held.begin(), held.end(), [](auto& entry) { return entry.second % 2 == 0; }));
    EXPECT_EQ(ToJson(FromJson<OrderedMap<std::string, int>>(ToJson(map))), ToJson(map));
}

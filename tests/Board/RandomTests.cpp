#include "Board/Utility/LogicRandom.h"
#include <gtest/gtest.h>
#include <limits>
#include <numeric>

using namespace Core;

// Boards are remembered by their seed: another sequence is another game.
TEST(Random, DrawsTheSameForEverFromASeed)
{
    struct Case
    {
        int Seed;
        std::array<int, 3> Draws;
    };
    for (const Case& c : {Case{0, {1559595546, 1755192844, 1649316166}}, Case{100, {2080427802, 341851734, 1431988776}},
             Case{2000000000, {224431583, 2141996799, 1553033465}},  // these wrap while seeding
             Case{2147483647, {1559595546, 1755192844, 1649316172}},
             Case{-2147483647 - 1, {1559595546, 1755192844, 1649316172}}})
    {
        Random random(c.Seed);
        for (int draw : c.Draws) EXPECT_EQ(random.Next(), draw) << c.Seed;
        EXPECT_EQ(Random::GetInitialRandomStateForSeed(c.Seed), Random(c.Seed).SaveState());
    }

    Random hundred(0);
    for (int expected : {72, 81, 76, 55, 20}) EXPECT_EQ(hundred.Next(0, 100), expected);

    std::vector<int> items(10);
    std::iota(items.begin(), items.end(), 0);
    Random(42).Shuffle(items);
    EXPECT_EQ(items, (std::vector{9, 0, 4, 2, 5, 7, 3, 8, 1, 6}));
}

TEST(Random, UsesAsManySamplesAsEachRangeNeeds)
{
    auto samplesOf = [](auto draw) {
        Random random(7), counting(7);
        draw(random);
        int samples = 0;
        for (; counting.SaveState() != random.SaveState(); ++samples) counting.Next();
        return samples;
    };
    EXPECT_EQ(samplesOf([](Random& r) { EXPECT_EQ(r.Next(5, 5), 5); }), 1);
    EXPECT_EQ(
        samplesOf([](Random& r) { r.Next(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()); }), 2);
    EXPECT_EQ(samplesOf([](Random& r) { EXPECT_EQ(r.NextString(std::string_view("x"), 3), "xxx"); }), 3);
    EXPECT_EQ(samplesOf([](Random& r) { EXPECT_THROW(r.Next(2, 1), std::out_of_range); }), 0);
}

TEST(Random, TellsWhenTheLevelsGeneratorIsSeededAgain)
{
    Topic<OnRandomSeedUpdated> seeded;
    LogicRandom random(1, seeded);
    int heard = 0;
    seeded.Subscribe({}, [&](const OnRandomSeedUpdated&) {
        ++heard;
        EXPECT_EQ(random.SaveState(), Random::GetInitialRandomStateForSeed(5));
    });
    random.ChangeSeed(5);
    EXPECT_EQ(heard, 1);
}

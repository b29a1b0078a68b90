#include "Engine/Base/Format.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/Random.h"
#include "Engine/Data/Weighted.h"
#include <gtest/gtest.h>

TEST(Format, PrintsAsDesignersWriteIt)
{
    EXPECT_EQ(Format("{0:00}:{1:00}", 5, 123), "05:123");
    EXPECT_EQ(Format("{0:N0} {0:N2} {1:N0} {2:N0}", 12500, 999, -1234567), "12 500 12 500.00 999 -1 234 567");
    EXPECT_EQ(Format("{0:0.##} {1:0.##} {2:0.##} {3:0.##}", 2.5, 3.0f, 0.125, -0.001), "2.5 3 0.13 0");
    EXPECT_EQ(Format("{0:0.0} {1:0000}/{2:00} {3:0}", 1.25f, 2024, 3, 9.5), "1.3 2024/03 10");
    EXPECT_EQ(Format("{1}{0} {{0}} {2} {x} {", "a", 2.5, 7u), "2.5a {0} 7 {x} {");
    EXPECT_EQ(Format("{0} {5} {0:0.##}", 3.0), "3 {5} 3");
    EXPECT_EQ(Format("{0:0.##}", 1e300).size(), 301u);
}

TEST(Weighted, NeverPicksWhatHasNoWeight)
{
    Weighted<char> letters({{'x', 0}, {'a', 1}, {'y', 0}, {'b', 3}, {'z', 0}});
    EXPECT_EQ(letters.At(0), 'a');
    EXPECT_EQ(letters.At(0.2499f), 'a');
    EXPECT_EQ(letters.At(0.25f), 'b');
    EXPECT_EQ(letters.At(1), 'b');
    EXPECT_THROW(Weighted<char>({{'x', 0}}).At(0), std::logic_error);
}

TEST(Random, StaysWithinItsBounds)
{
    Random random(7);
    int seen[3] = {};
    for (int i = 0; i < 3000; ++i) ++seen[random.Next(-1, 2) + 1];
    for (int count : seen) EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(random.Next(4, 4), 4);
    random.Next(INT32_MIN, INT32_MAX);
}

TEST(Json, ACopyKeepsItsValuesWhenTheOtherIsChanged)
{
    Json first = Json::Parse(R"({"list":[1,{"name":"bee"}],"empty":[]})");
    const Json second = first, third = std::as_const(first)["list"];
    first["list"].Items()[1]["name"] = "wasp";
    first["list"].Add(2);
    first["empty"].Add(true);
    first.Remove("none");
    EXPECT_EQ(first.Text(), R"({"list":[1,{"name":"wasp"},2],"empty":[true]})");
    EXPECT_EQ(second.Text(), R"({"list":[1,{"name":"bee"}],"empty":[]})");
    EXPECT_EQ(third, second["list"]);

    const Json taken = std::move(first);
    first = Json::List{};  // what was moved from can be used again
    first.Add(taken);
    EXPECT_EQ(first.Items()[0], taken);

    Json whole = Json::Parse(R"({"part":[1,[2]]})");
    whole = std::as_const(whole)["part"];  // which only the whole has held
    EXPECT_EQ(whole.Text(), "[1,[2]]");
    whole = std::move(whole.Items()[0]);
    EXPECT_EQ(whole, Json(1));
}

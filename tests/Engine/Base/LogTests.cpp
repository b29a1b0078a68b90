#include "Engine/Base/Log.h"
#include <gtest/gtest.h>
#include <thread>

TEST(Log, PutsTextTogetherForWhoeverListens)
{
    struct Counted
    {
        int& Count;
        std::string ToText() const { return std::to_string(++Count); }
    };
    int count = 0;
    {
        LogWatch watch;
        Log::Info("Move {0}, Swap {1}->{2}", 3, "a", Counted{count});
        Log::Warning(R"({"0":{0}})");  // without values no pattern
        std::thread([] { Log::Error("elsewhere"); }).join();
        Log::Exception(std::make_exception_ptr(std::out_of_range("no such row")), "opening the shop");
        Log::Exception(std::make_exception_ptr(Cancelled{}), "opening the shop");
        ASSERT_EQ(watch.Lines.size(), 4u);
        EXPECT_EQ(watch.Lines[0].Text, "Move 3, Swap a->1");
        EXPECT_EQ(watch.Faults(), "{\"0\":{0}}\nelsewhere\nopening the shop: std::out_of_range: no such row\n");
    }
    Log::Off();
    Log::Info("{0}", Counted{count});
    EXPECT_EQ(count, 1);
}

#include "Common/Text/ScrivoCore.h"
#include "Engine/Base/Utf8.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace
{
// What the renderer gets: laid from right to left, its first character at the right.
std::string Laid(std::string_view text, NumberMode mode = NumberMode::English)
{
    std::u32string shaped = FromUtf8(ScrivoCore::Fix(text, mode));
    std::ranges::reverse(shaped);
    return ToUtf8(shaped);
}

TEST(ScrivoCore, JoinsLetters)
{
    struct Case
    {
        const char *Text, *Shown;
    };
    for (auto [text, shown] : {
             Case{"", ""},
             {"\u0633\u0644\u0627\u0645", "\u0645\uFEFC\uFEB3"},
             {"\u0644\u0627", "\uFEFB"},
             {"\u0644\u0622", "\uFEF5"},
             {"\u0628\u0644", "\uFEDE\uFE91"},                    // a lam at the end
             {"\u0645\u0624\u0645", "\u0645\uFE86\uFEE3"},        // nothing joins a waw
             {"\u0645\u06CC\u200C\u0631", "\u0631\uFBFD\uFEE3"},  // the non-joiner breaks and goes
             {"\u0628\u0640\u0628", "\uFE90\u0640\uFE91"},        // the joiner joins on both sides
             {"\u064A\u0627", "\uFE8E\uFBFE"},                    // the Arabic yeh becomes the Persian one
             {"\u0628\u0649", "\uFBFD\uFE91"},                    // also without dots
             {"\u0628\u06C0", "\u0654\uFEEA\uFE91"},              // and the hamza leaves its heh
             {"\u0628\u064E\u0628\uFC60", "\uFE90\u064E\uFE91"},  // a mark follows its letter
             {"\u064E\u0628\u0628", "\uFE90\uFE91\u064E"},        // a leading mark moves nothing
             {"\u0644\u064E\u0627\u064B", "\u064B\u064E\uFEFB"},
         })
        EXPECT_EQ(ScrivoCore::Fix(text), shown) << text;
}

TEST(ScrivoCore, KeepsTheOrderOfWhatReadsFromTheLeft)
{
    struct Case
    {
        const char *Text, *Shown;
    };
    for (auto [text, shown] :
        {
            Case{"\u0627 play again \u0627", "\u0627 play again \u0627"}, {"\u0627 12", "12 \u0627"},
            {"\u0627 中文", "中文 \u0627"}, {"\u05D0\u05D1 12", "12 \u05D1\u05D0"},
            {"(\u0628\u0628)", "(\uFE90\uFE91)"},  // both brackets turned, then seen from the left
            {"(\u0628\u0644\u0627)", "(\uFEFC\uFE91)"}, {"\u0627 (2/3)", "(2/3) \u0627"},
            {"\u00AB\u0627!\u00BB \u0627", "\u0627 \u00AB!\u0627\u00BB"},  // signs that stand together keep their order
            {"(\u0627).", ".(\u0627)"}, {"\u0627 Mia.", ".Mia \u0627"}, {"\u0627 \U0001F600", "\U0001F600 \u0627"},
            {"\u0627 \U0001F468\u200D\U0001F467!", "!\U0001F468\u200D\U0001F467 \u0627"},  // one figure of two
            {"\u0627 Zoe\u0308 A\u030Alo", "Zo\u0308e \u030AAlo \u0627"},  // an accent stands where a mark does
            {"\u0627_88", "88_\u0627"}, {"Ali-\u0627", "\u0627-Ali"}, {"\u0627 5!", "!5 \u0627"},
            {"\u0627 25... \u0627", "\u0627 ...25 \u0627"}, {"\u0627 Wow!", "Wow! \u0627"},
            {"(\u0627 5)", "(5 \u0627)"},  // brackets go with the words inside
            {"[Ali \u0627]", "[\u0627 Ali]"}, {"\u0627(Ali)", "(Ali)\u0627"},
            {"\u0627 Tom & Jerry, C. (2) \u0627", "\u0627 Tom & Jerry, C. (2) \u0627"},  // signs between Latin words
            {"\u0627 Tom, 5 (\u0627) Jerry", "Jerry (\u0627) Tom, 5 \u0627"},
            {"\u0627 (Tom) Jerry", "Jerry (Tom) \u0627"},
            {"Tom\n(Ali) Jerry \u0627", "\u0627 Jerry (Ali)\nTom"},  // each line is a text of its own
        })
        EXPECT_EQ(ScrivoCore::Fix(text), shown) << text;
}

TEST(ScrivoCore, ChoosesDigits)
{
    struct Case
    {
        const char* Text;
        NumberMode Mode;
        const char* Shown;
    };
    for (auto [text, mode, shown] : {
             Case{"1 \u0627 2 a 3", NumberMode::English, "2 a 3 \u0627 1"},
             {"1 \u0627 2", NumberMode::Context, "\u06F2 \u0627 1"},
             {"\u0627 a 3", NumberMode::Context, "a 3 \u0627"},
             {"1 \u0627 2", NumberMode::Persian, "\u06F2 \u0627 \u06F1"},
         })
        EXPECT_EQ(ScrivoCore::Fix(text, mode), shown) << text;
}

TEST(ScrivoCore, LeavesTagsToTheRenderer)
{
    struct Case
    {
        const char *Text, *Shown;
    };
    for (auto [text, shown] : {
             Case{"<b>\u0628\u0628</b> \u0627", "<b>\uFE91\uFE90</b> \u0627"},
             {"<size=30>\u0627</size>", "<size=30>\u0627</size>"},
             {"<b><color=#ff0000>\u0627</color></b>", "<b><color=#ff0000>\u0627</color></b>"},
             {"\u0627 <sprite=\"Cash\" name=\"Coin\"> \u0627", "\u0627 <sprite=\"Cash\" name=\"Coin\"> \u0627"},
         })
        EXPECT_EQ(Laid(text, NumberMode::Persian), shown);
}

TEST(ScrivoCore, TellsPersianText)
{
    struct Case
    {
        const char* Text;
        bool IsPersian;
    };
    for (auto [text, isPersian] :
        {Case{"Level 12", false}, {"", false}, {"\u06F1\u06F2", false}, {"a \u0628", true}, {"a\u064E", true},
            {"<b>a</b>", false}, {"5 < 6 \u0628", true}, {"<\u0628", true}, {"Ana \u05D0\u05D1", true}})
        EXPECT_EQ(ScrivoCore::IsRTLInput(text), isPersian) << text;
}

TEST(ScrivoCore, SurvivesBrokenBytes)
{
    EXPECT_EQ(ToUtf8(FromUtf8("a\xD8")), "a\uFFFD");
    EXPECT_EQ(FromUtf8("\xC0\x80\xED\xA0\x80 b"), U"\uFFFD\uFFFD\uFFFD\uFFFD\uFFFD b");
    EXPECT_NO_THROW(ScrivoCore::Fix("<<>>\xFF<\u0644"));
}
}  // namespace

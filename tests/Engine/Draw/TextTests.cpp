#include "Engine/Base/Log.h"
#include "Stage.h"
#include <numeric>

TEST_F(Stage, LinesOfText)
{
    Text& text = Make("Text").Add<Text>();
    text.Size = 1;
    auto width = [&](const char* value) {
        text.Value = value;
        return text.Measure().X;
    };
    float a = width("aaa"), space = width("a a") - width("aa");

    struct Case
    {
        const char* Value;
        float Box;
        std::vector<size_t> Starts;
    };
    for (const Case& c : {Case{"", 3, {0}}, Case{"aaa aaa", a * 3, {0}}, Case{"aaa aaa", a * 1.5f, {0, 4}},
             Case{"aaa   aaa", a * 1.1f, {0, 6}}, Case{"aaaaaa aaa", a * 1.1f, {0, 3, 7}},
             Case{"a\n\naaa", a * 3, {0, 2, 3}}, Case{"aaa\n", a * 3, {0, 4}}, Case{"aaa aaa", 0, {0}},
             Case{"\xef\xba\x8d\xef\xba\x8d \xef\xba\x8d", 0.4f, {0, 3, 7}}})
    {
        text.Value = c.Value;
        text.Box = {c.Box, 0};
        EXPECT_EQ(text.LineStarts(), c.Starts) << c.Value;
    }
    text.Value = "aaa aaa";
    text.Box = {a * 1.1f, 0};
    EXPECT_NEAR(text.Measure().X, a, 0.001f);  // the space at the end takes nothing
    text.Box = {a * 2 + space * 1.01f, 0};
    EXPECT_NEAR(text.Measure().X, a * 2 + space, 0.001f);

    text.Value = "aaa aaa aaa aaa aaa aaa";  // centred lines are made even
    text.Box = {a * 4 + space * 3.5f, 0};
    text.Align = Alignment::Left;
    EXPECT_EQ(text.LineStarts(), (std::vector<size_t>{0, 16}));
    text.Align = Alignment::Centre;
    EXPECT_EQ(text.LineStarts(), (std::vector<size_t>{0, 12}));
    text.Value = "aaa aaa aaa aaa aaa";  // others only where a short rest would stand alone
    text.Align = Alignment::Left;
    EXPECT_EQ(text.LineStarts(), (std::vector<size_t>{0, 12}));

    text.Value = "aaa aaa";
    text.Box = {a, 0.6f};
    text.FitSize = true, text.MinSize = 0.1f, text.MaxSize = 2;
    Vector2 taken = text.Measure();
    EXPECT_LE(taken.X, a + 0.001f);
    EXPECT_LE(taken.Y, 0.601f);
    EXPECT_GT(taken.Y, 0.5f);
    EXPECT_EQ(text.LineStarts().size(), 1u);
}

TEST_F(Stage, TagsOfText)
{
    Text& text = Make("Text").Add<Text>();
    text.Size = 1;
    auto width = [&](std::string value, bool markup) {
        text.Value = value;
        text.Markup = markup;
        return text.Measure().X;
    };
    float plain = width("ab", false);
    for (const char* tagged : {"<color=#ff0000>ab</color>", "a<color=#ff000080>b", "<size=100%>a</size>b",
             "<color=#010203><size=1>ab</size></color>"})
        EXPECT_NEAR(width(tagged, true), plain, 0.001f) << tagged;
    for (const char* literal : {"<b>ab", "<color=red>ab", "ab</color>", "aa<", "<size=0>a",
             "<sprite=\"x\" name=\"nothing\">", "<size=2>a</color>b</size>"})
        EXPECT_GT(width(literal, true), plain) << literal;
    std::string name = "<color=#ff0000>Roya</color>";
    EXPECT_NEAR(width(Text::Literal(name), true), width(name, false), 0.001f);
    EXPECT_GT(width("<sprite=\"Icons\" name=\"2b50\">", true), 0.9f);
}

TEST_F(Stage, EmojiOfSeveralCharactersAreOnePicture)
{
    Text& text = Make("Text").Add<Text>();
    auto width = [&](const char* value, bool rightToLeft = false) {
        text.Value = value;
        text.RightToLeft = rightToLeft;
        return text.Measure().X;
    };
    const float one = width("\U0001f44d");
    EXPECT_EQ(width("\U0001f44d\U0001f3fd"), one) << "with a skin tone";
    EXPECT_EQ(width("\U0001f3fd\U0001f44d", true), one);
    EXPECT_EQ(width("\U0001f468\u200d\U0001f4bb"), one) << "joined";
    EXPECT_EQ(width("\U0001f1ee\U0001f1f7\U0001f44d"), 2 * one) << "a flag, and another";
}

TEST_F(Stage, RightToLeftBeginsAtTheRight)
{
    Text& text = Make("Text").Add<Text>();
    text.Size = 3;
    text.Value = "M...";
    text.Tint = {1, 0, 0, 1};
    auto ink = [&] {
        Step();
        int left = 0, right = 0;
        for (int y = 0; y < 100; ++y)
            for (int x = 0; x < 80; ++x) (x < 40 ? left : right) += int(Painter.Pixels().Row(y)[x] & 255);
        return left > right;
    };
    EXPECT_TRUE(ink());
    text.RightToLeft = true;
    EXPECT_FALSE(ink());

    LogWatch watch;
    text.Value = "Олег Ωμέγα 中文 שלום";
    Step(2);
    text.Face = Project->Get<Fonts>().Get("Display");
    text.Value = "Olga \uFEB3\uFEFC\u0645 Ωμέγα";
    Step(2);
    EXPECT_TRUE(watch.Lines.empty()) << "other fonts have these";
    text.Value = "\xff\xc0 \xf0\x9f 𓀀 𓀀";  // no text at all, and a sign that no font has
    Step(2);
    EXPECT_EQ(watch.Lines.size(), 1u) << watch.Faults();
    text.Value = "𓀀...";
    text.RightToLeft = false;
    EXPECT_TRUE(ink()) << "something stands for it";
}

TEST_F(Stage, AnArchHangsAtItsEnds)
{
    Text& text = Make("Text").Add<Text>();
    text.Size = 2;
    text.Value = "-------";
    text.Box = {8, 4};
    auto top = [&](size_t column) {
        Step();
        int row = 0;
        while (row < 100 && (Painter.Pixels().Row(row)[column] & 255) < 128) ++row;
        return row;
    };
    const int straight = top(40);
    EXPECT_EQ(top(20), straight);
    text.Arch = 0.5f;
    EXPECT_EQ(top(40), straight);
    EXPECT_NEAR(top(20), straight + 5, 1) << "a quarter of two units, halfway to the end";
}

TEST_F(Stage, ALonePersianZeroIsLargerThanBesideOtherDigits)
{
    Text& text = Make("Text").Add<Text>();
    text.Size = 4;
    auto height = [&](const char* value) {
        text.Value = value;
        Step();
        int rows = 0;
        for (int row = 0; row < 100; ++row)
            rows += std::ranges::any_of(
                std::span(Painter.Pixels().Row(row), 80), [](uint32_t p) { return (p & 255) > 127; });
        return rows;
    };
    const int usual = height("۰۰");
    EXPECT_GT(usual, 0);
    EXPECT_NEAR(height("۰"), 1.6 * usual, 2);
}

TEST_F(Stage, LettersComeInWhereTheyStay)
{
    Text& text = Make("Text").Add<Text>();
    text.Size = 3;
    text.Tint = {1, 0, 0, 1};
    auto columns = [&](float revealed) {
        text.Revealed = revealed;
        Step();
        std::array<int, 80> ink{};
        for (int y = 0; y < 100; ++y)
            for (int x = 0; x < 80; ++x) ink[size_t(x)] += int(Painter.Pixels().Row(y)[x] & 255);
        return ink;
    };
    text.Value = "M.M";
    const auto whole = columns(-1), part = columns(2);
    for (size_t x = 0; x < whole.size(); ++x) EXPECT_LE(part[x], whole[x]) << x;
    EXPECT_GT(std::accumulate(part.begin(), part.begin() + 30, 0), 0);
    EXPECT_EQ(std::accumulate(part.begin() + 50, part.end(), 0), 0) << "the last letter is not due yet";
    EXPECT_EQ(columns(3 + Text::FaintCharacters), whole);

    text.RightToLeft = true;
    text.Value = "25";
    const auto number = columns(1);
    EXPECT_GT(std::accumulate(number.begin(), number.begin() + 36, 0), 0) << "it would read 5 first";
}

TEST_F(Stage, OnlyLettersAtRestGetASizeOfTheirOwn)
{
    Atlas& atlas = Pictures_.Packing();
    atlas.IsExact = false;
    const Font& font = Project->Get<Fonts>().Usual();
    const auto drawnAt = [&](float pixels, int frames) {
        float size = 0;
        for (int frame = 0; frame < frames; ++frame)
        {
            atlas.NextFrame();
            size = font.Draw(U'A', pixels, 0).Size;
        }
        return size;
    };
    EXPECT_EQ(drawnAt(50, 1), 50) << "the first there is";
    EXPECT_EQ(drawnAt(50.75f, 60), 50) << "nobody sees this difference";
    for (int breath = 0; breath < 20; ++breath)
        for (float size : {54.0f, 58.0f, 62.0f, 58.0f}) EXPECT_EQ(drawnAt(size, 3), 50) << size;
    EXPECT_EQ(drawnAt(60, 10), 60) << "now it stays";
    EXPECT_EQ(drawnAt(20, 1), 20) << "all others are far too large";

    const std::weak_ptr<Patch> letter = font.Draw(U'A', 60, 0).Pixels;
    drawnAt(20, 6 * 60 * 60);
    EXPECT_EQ(drawnAt(12, 10), 12);
    EXPECT_TRUE(letter.expired()) << "no text has had this size for minutes";
}

TEST_F(Stage, TextsThatComeToRestTogetherGetTheirSizesInDifferentFrames)
{
    Atlas& atlas = Pictures_.Packing();
    atlas.IsExact = false;
    const Font& font = Project->Get<Fonts>().Usual();
    font.Draw(U'A', 50, 0);
    int known = 0;
    for (int frame = 0; frame < 10; ++frame)
    {
        atlas.NextFrame();
        int own = 0;
        for (float size : {40.0f, 60.0f, 70.0f}) own += font.Draw(U'A', size, 0).Size == size;
        EXPECT_LE(own, known + 1) << "frame " << frame;
        known = own;
    }
    EXPECT_EQ(known, 3);
}

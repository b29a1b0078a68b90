#include "Engine/Draw/Pictures/Bitmap.h"
#include "Engine/Draw/Pictures/SvgText.h"
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

// Two colours of one sign, whose gradients have the same name, on a ground with a gradient of that name too.
TEST(SvgTextTests, ADrawingHoldsOthersInTheirOwnPlaceSizeAndColours)
{
    const auto folder = std::filesystem::temp_directory_path() / ("drawings-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "signs");
    const auto plain = [](const char* colour) {
        return std::string("<defs><linearGradient id=\"a\"><stop offset=\"0\" stop-color=\"") + colour +
               "\"/><stop offset=\"1\" stop-color=\"" + colour + "\"/></linearGradient></defs>";
    };
    std::ofstream(folder / "signs/sign.svg")
        << "<svg width=\"8\" height=\"8\" viewBox=\"-4 -4 8 8\">" << plain("#ff0000")
        << "<path d=\"M-4 -4H4V4H-4Z\" fill=\"url(#a)\"/></svg>";
    std::ofstream(folder / "signs/blue.svg")
        << "<svg width=\"8\" height=\"8\" viewBox=\"0 0 8 8\"><image href=\"sign.svg\" "
           "width=\"8\" data-colours=\"#ff0000 #0000ff #0000ff #ff0000\"/></svg>";
    std::ofstream(folder / "both.svg") << "<svg width=\"40\" height=\"20\" viewBox=\"0 0 40 20\">" << plain("#00ff00")
                                       << "<path d=\"M0 0H40V20H0Z\" fill=\"url(#a)\"/>"
                                          "<image href=\"signs/sign.svg\" x=\"2\" y=\"2\" width=\"16\"/>"
                                          "<image href=\"signs/blue.svg\" x=\"22\" y=\"2\" width=\"16\"/></svg>";

    const std::string text = ReadSvg(folder / "both.svg");
    const auto drawn = Bitmap::DecodeSvg(std::as_bytes(std::span(text)), 40, 20);
    std::ofstream(folder / "no-box.svg") << "<svg width=\"8\" height=\"8\"></svg>";
    for (const char* image : {"href=\"self.svg\" width=\"8\"", "href=\"no-box.svg\" width=\"8\"",
             "href='both.svg' width='8'", "href=\"missing.svg\" width=\"8\""})
    {
        std::ofstream(folder / "self.svg") << "<svg viewBox=\"0 0 8 8\"><image " << image << "/></svg>";
        EXPECT_THROW(ReadSvg(folder / "self.svg"), std::runtime_error) << image;
    }
    std::filesystem::remove_all(folder);
    ASSERT_TRUE(drawn);
    constexpr uint32_t Red = 0xff0000ff, Green = 0xff00ff00, Blue = 0xffff0000;
    const std::tuple<int, int, uint32_t> cases[] = {
        {1, 10, Green}, {3, 3, Red}, {16, 16, Red}, {20, 10, Green}, {23, 3, Blue}, {36, 16, Blue}, {38, 18, Green}};
    for (const auto& [x, y, colour] : cases) EXPECT_EQ(drawn->Row(y)[x], colour) << x << ", " << y;
}

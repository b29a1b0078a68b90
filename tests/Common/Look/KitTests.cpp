/*
 * Builds the kit's templates and small windows of its own under Sheet and measures what stands on
 * the screen. The fixture ties mirroring to the project's language, so selecting Persian through
 * Tongue turns layouts round, also those already built. A Step lets layouts and motions settle
 * before places are read. Text, themes and timed components are checked on the same stage.
 */
#include "../Toolkit/Stage.h"
#include "Common/Look/IdleMotions.h"
#include "Common/Look/Look.h"
#include "Common/Look/Theme.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Slider.h"
#include <algorithm>

namespace
{
struct Kit : ToolkitStage
{
    Language& Tongue = Project->Get<Language>();

    Kit() { MirrorWithLanguage(*Project); }
    // Measured in the world, after layout and mirroring, since the rectangle's own position does
    // not show the mirror.
    static Bounds Shown(const SceneObject& object)
    {
        return Placement::Of(object.World()).Around(object.Get<Rectangle>().Inside());
    }
};

TEST_F(Kit, EveryTemplateStandsInBothLanguages)
{
    LogWatch log;
    auto& assets = Project->Get<Assets>();
    for (const char* code : {"fa", "en"})
    {
        Tongue.Select(code);
        for (const char* folder : {"kit", "kit/samples"})
            for (const std::string& address : assets.In(folder))
            {
                SceneObject& copy = assets.Load<Template>(address)->Copy(*Project, Sheet);
                // Gives each copy a frame to run in before it goes. Errors are gathered over both
                // languages and judged at the end.
                Step();
                copy.DestroyNow();
            }
    }
    for (const LogLine& line : log.Lines) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
}

TEST_F(Kit, APanoramaFollowsItsParentsWidthBothWays)
{
    SceneObject& window = Copy(R"({"name": "Window", "components": [{"type": "Rectangle"}], "children": [
        {"name": "Sky", "components": [{"type": "Rectangle", "SizeDelta": [400, 100]}, {"type": "Image"},
            {"type": "Panorama", "Stretches": true}]},
        {"name": "Hills", "components": [{"type": "Rectangle", "SizeDelta": [400, 100]}, {"type": "Image"},
            {"type": "Panorama"}]},
        {"name": "Gate", "components": [{"type": "Rectangle", "SizeDelta": [400, 100]}, {"type": "Image"},
            {"type": "Panorama", "Repeats": 0.25}]}]})");
    struct Case
    {
        float Window, Sky;
        size_t Hills, Gate;
    };
    // The window grows and then shrinks. Sky is 4 wider than a window above its own 400 and does
    // not fall below 400. At 1500, three Hills would cover 1200, so there are five. A Gate repeats
    // after a quarter, 100, so 13 of them cover 400 + 12 * 100 = 1600.
    for (const Case& c : {Case{400, 400, 3, 3}, {500, 504, 3, 3}, {1500, 1504, 5, 13}, {300, 400, 1, 1}})
    {
        window.Get<Rectangle>().SetWidth(c.Window);
        Step();
        EXPECT_EQ(Shown(*window.Child("Sky")).Size().X, c.Sky);
        for (const auto& [name, count] : {std::pair{"Hills", c.Hills}, {"Gate", c.Gate}})
        {
            auto strip = window.Child(name)->AllInChildren<Image>();
            // The last window is narrower than the one before, so pieces that are switched off and
            // not removed must stay out of the count.
            std::erase_if(strip, [](const Image* image) { return !image->IsActive(); });
            ASSERT_EQ(strip.size(), count) << c.Window;

            // The order of the children need not be the order on the screen, and the checks below
            // compare neighbours.
            std::ranges::sort(strip, {}, [](const Image* image) { return Shown(image->Owner()).Min.X; });
            EXPECT_LT(Shown(strip.front()->Owner()).Min.X, Shown(window).Min.X);
            for (size_t i = 1; i < strip.size(); ++i)
            {
                EXPECT_LE(Shown(strip[i]->Owner()).Min.X, Shown(strip[i - 1]->Owner()).Max.X) << "no gap";
                EXPECT_NE(strip[i]->FlipX, strip[i - 1]->FlipX) << "like edges meet";
            }
        }
    }
}

TEST_F(Kit, PersianMirrorsAllButWhatOptsOutAlsoWhenTheLanguageChangesLater)
{
    constexpr std::string_view Window = R"({"name": "Window",
        "components": [{"type": "Rectangle", "SizeDelta": [800, 400], "Mirrors": true}], "children": [
        {"name": "Row", "components": [{"type": "RowLayout"},
            {"type": "Rectangle", "AnchorMin": [0, 0], "AnchorMax": [0, 1], "Pivot": [0, 0.5], "SizeDelta": [300, 0]}],
            "children": [{"name": "First", "components": [{"type": "Rectangle"}]}]},
        {"name": "Close", "components": [{"type": "Rectangle", "AnchoredPosition": [300, 0], "KeepsSide": true}]},
        {"name": "Board", "components": [{"type": "Rectangle", "AnchoredPosition": [100, 0], "Mirrors": false}],
            "children": [{"name": "Cell", "components": [{"type": "Rectangle", "AnchoredPosition": [10, 0]}]}]}]})";
    struct Case
    {
        const char* Path;
        float English, Persian;  // its left side on the screen
    };
    // The member pointer picks the column to compare, so one table serves both languages.
    auto expect = [&](SceneObject& window, float Case::*left) {
        Step();
        // The window spans 140 to 940, with its middle at 540. Row is 300 wide and goes from the
        // left edge to 940 - 300 = 640. Close keeps its side at 790. Board itself moves over, its
        // centre from 640 to 440, but its inside is not mirrored: Cell stays 10 to the right of
        // Board in both languages.
        for (const Case& c : {Case{"Row", 140, 640}, {"Row/First", 140, 840}, {"Close", 790, 790}, {"Board", 590, 390},
                 {"Board/Cell", 600, 400}})
            EXPECT_EQ(Shown(*window.Child(c.Path)).Min.X, c.*left) << c.Path << " in " << Tongue.Code();
        EXPECT_EQ(window.Child("Board")->Get<Rectangle>().AnchoredPosition().X, 100) << "code sees no mirror";
    };
    SceneObject& early = Copy(Window);
    expect(early, &Case::English);
    Tongue.Select("fa");
    expect(early, &Case::Persian);
    // A copy made while Persian is selected has to stand like the one that was turned round later.
    expect(Copy(Window), &Case::Persian);
    Tongue.Select("en");
    expect(early, &Case::English);
}

TEST_F(Kit, AMirroredSliderFollowsTheFinger)
{
    Tongue.Select("fa");
    SceneObject& slider = Project->Get<Assets>().Load<Template>("kit/slider")->Copy(*Project, Sheet);
    Step();
    Tap({690, 960});
    // The value counts from the right in Persian; counted from the left, the same touch would give
    // 0.75.
    EXPECT_FLOAT_EQ(slider.Get<Slider>().Value(), 0.25f);
    EXPECT_NEAR(Shown(*slider.Child("Room/Handle")).Centre().X, 690, 5);
}

TEST_F(Kit, AmountsGetPersianDigitsAndNamesKeepTheirs)
{
    Tongue.Select("fa");
    SceneObject& label = Project->Get<Assets>().Load<Template>("kit/label")->Copy(*Project, Sheet);
    // A lone x before the number still makes an amount, while a word such as Agent7 is a name and
    // keeps its digit.
    for (auto [given, isPersian] : {std::pair{"7/10", true}, {"x7", true}, {"Agent7", false}})
    {
        label.Get<Scrivo>().SetText(given);
        EXPECT_EQ(label.Get<Text>().Value.find("۷") != std::string::npos, isPersian) << given;
    }
}

TEST_F(Kit, TheNearestThemeColoursAPartInEveryColour)
{
    auto& assets = Project->Get<Assets>();
    SceneObject& page = Copy(R"({"name": "Page", "components": [{"type": "Theme"}]})");
    SceneObject& banner = assets.Load<Template>("kit/banner")->Copy(*Project, page);
    SceneObject& widget = assets.Load<Template>("kit/widget")->Copy(*Project, page);
    // Nothing below reads these three; they go through every Select along with the banner.
    for (const char* part : {"kit/medallion", "kit/plaque", "kit/tile"})
        assets.Load<Template>(part)->Copy(*Project, page);
    for (const std::string& address : assets.In("kit/palettes"))
    {
        // The part after the last slash, so "kit/palettes/red" would give "red", which also ends
        // the picture's address.
        const std::string colour = address.substr(address.rfind('/') + 1);
        page.Get<Theme>().Select(colour);
        // Read without a step, so Select has to colour the parts before it returns.
        EXPECT_EQ(banner.Get<Image>().Shown->Address, "kit/banner-" + colour);
        EXPECT_EQ(banner.Child("Label")->Get<Text>().Outline, assets.Load<Palette>(address)->Dark);
        EXPECT_EQ(widget.Get<Image>().Shown->Address, "kit/medallion-orange") << "it has a theme of its own";
    }
}

TEST_F(Kit, MotionsLeaveEverythingWhereItBelongs)
{
    auto& assets = Project->Get<Assets>();
    SceneObject& rows = *assets.Load<Template>("kit/list")->Copy(*Project, Sheet).Child("Content");
    Step();
    SceneObject& first = assets.Load<Template>("kit/card")->Copy(*Project, rows);
    SceneObject& second = assets.Load<Template>("kit/card")->Copy(*Project, rows);
    Step(0.1);
    EXPECT_GT(Shown(second).Min.X, Shown(first).Min.X) << "they slide in one after another";
    assets.Load<Template>("kit/card")->Copy(*Project, rows);  // lays the list out in the middle of it
    Step(1);
    // The layout in mid-motion must not take a sliding card's passing place for its proper one:
    // all three end at 30.
    for (SceneObject* card : rows.Children()) EXPECT_NEAR(Shown(*card).Min.X, 30, 0.01f);

    auto& pulse = first.Add<Pulse>();
    Step(0.4);
    EXPECT_GT(first.LocalScale().X, 1.03f);
    pulse.SetEnabled(false);
    // Switching the motion off puts the scale back at once, not in a later frame.
    EXPECT_NEAR(first.LocalScale().X, 1, 1e-4f);
}

TEST_F(Kit, AnObjectThatEndsItselfCountsFromWhenItIsShown)
{
    const Ref<SceneObject> object = Copy(R"({"components": [{"type": "AutoKill", "Delay": 1}]})");
    Step(0.8);
    object->SetActive(false);
    object->SetActive(true);
    // Only 0.9 seconds since it was shown again, though 1.7 since it was made.
    Step(0.9);
    EXPECT_TRUE(object);
    Step(0.2);
    EXPECT_FALSE(object);
}
}  // namespace

#include "Common/Text/DynamicTexts.h"
#include "Common/Text/TextUtility.h"
#include "Common/Toolkit/IranianCalendar.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Services/Scope.h"
#include <fstream>
#include <gtest/gtest.h>

namespace
{
struct Languages : testing::Test
{
    const TemporaryFolder Temporary;
    const Path& Folder = Temporary.Path();
    void SetUp() override
    {
        Write("texts/en/menu.json", R"({"DynamicText": {"Play": "Play", "Empty": ""}})");
        Write("texts/en/shop.json", R"({"DynamicText": {"Buy": "Buy"}})");
        Write("texts/fa/menu.json", R"({"DynamicText": {"Play": "بازی"}})");
    }
    void Write(const Path& file, std::string_view text)
    {
        std::filesystem::create_directories((Folder / file).parent_path());
        std::ofstream(Folder / file) << text;
    }
    FrameLoop Loop;
};

TEST_F(Languages, TextsFollowTheSelectedOne)
{
    DynamicTexts* texts = nullptr;
    Language* language = nullptr;
    auto scope = Scope::Open(Loop, [&](Scope& project) {
        auto& assets = project.Add<Assets>(project.Add<Files>(Folder, Folder));
        language = &project.Add<Language>(assets, "en");
        texts = &project.Add<DynamicTexts>(*language);
        EXPECT_EQ((*texts)["Play"], "") << "nothing is shown before the start";
    });
    EXPECT_EQ((*texts)["Play"], "Play");
    EXPECT_EQ((*texts)["Buy"], "Buy") << "all files of a language are one table";
    EXPECT_EQ((*texts)["Unknown"], std::nullopt);
    EXPECT_EQ(texts->GetText("Empty", "-"), "-");

    language->Select("fa");
    EXPECT_EQ((*texts)["Play"], "بازی");
    EXPECT_EQ(texts->GetText("Buy", "-"), "-");
    EXPECT_EQ(language->Digits("x25, 5%"), "×۲۵٬ ۵٪");
    EXPECT_EQ(language->Digits("xx!"), "xx!") << "what a player wrote";
}

TEST(IranianCalendar, ItsYearBeginsWithSpring)
{
    using namespace std::chrono;
    struct Case
    {
        year_month_day Day;
        int Year, Month, DayOfMonth;
    };
    for (const auto& [day, year, month, dayOfMonth] : {Case{2024y / March / 19, 1402, 12, 29},
             {2024y / March / 20, 1403, 1, 1}, {2024y / May / 1, 1403, 2, 12}, {2024y / September / 21, 1403, 6, 31},
             {2024y / September / 22, 1403, 7, 1}, {2025y / March / 20, 1403, 12, 30}, {2025y / March / 21, 1404, 1, 1},
             {2000y / March / 20, 1379, 1, 1}, {2030y / March / 21, 1409, 1, 1}, {1979y / March / 21, 1358, 1, 1}})
    {
        const IranianDate date = IranianDate::Of(local_days(day));
        EXPECT_EQ(std::tuple(date.Year, date.Month, date.Day), std::tuple(year, month, dayOfMonth)) << int(day.year());
    }
}

TEST(TextUtility, KeepsWhatAMessageMayHold)
{
    struct Case
    {
        const char *Typed, *Sent;
    };
    for (auto [typed, sent] : {
             Case{"", ""},
             {"me@home/now: yes!", "mehomenow yes!"},
             {"سلام ۱۲ #1-\n", "سلام ۱۲ #1-\n"},
             {"ساعت: ۲۱:۳۰، ۳/۵", "ساعت ۲۱:۳۰، ۳/۵"},
             {"مصطفى، همهٔ ما", "مصطفى، همهٔ ما"},  // an Arabic yeh, a hamza of its own
             {"\U0001F600a\tb]", "ab"},
         })
        EXPECT_EQ(TextUtility::GetValidString(typed), sent);
    EXPECT_FALSE(TextUtility::IsAlphaNumeric("سلام @"));
    EXPECT_TRUE(TextUtility::IsAlphaNumeric("سلام a"));
}
}  // namespace

// The game's own texts, against each other and against the code and the templates that name them.
#include "Common/Text/Language.h"
#include <gtest/gtest.h>
#include <set>

namespace
{
// Keys that code puts together from an id and one of these, such as "Rocket" and "_Desc".
constexpr std::string_view KeyEndings[] = {"_AreaName", "_Desc", "_ItemName", "_Name", "_Notif_Text", "_Notif_Title",
    "_Reward", "_Title", "_Tutorial1", "_UnlockDesc", "Title"};
constexpr std::string_view CountryKey = "Location_";

// What stands before a key that must exist.
constexpr std::string_view TextRequests[] = {R"("LocalizeText", "Key": ")", R"("TextKey": ")", R"(GetText(")"};

struct AuthoredTexts : testing::Test
{
    Files Place{"", "assets"};
    Assets Source{Place};
    const StringTable English = TextsOf("en"), Persian = TextsOf("fa");

    StringTable TextsOf(const char* code) { return *Language(Source, code).Table("DynamicText"); }

    // All code, and all assets but the texts.
    std::string Users() const
    {
        std::string all;
        for (const char* folder : {"source", "assets"})
            for (const Path& file : std::filesystem::recursive_directory_iterator(folder))
            {
                const Path ending = file.extension();
                const bool isRead = ending == ".h" || ending == ".cpp" || ending == ".json";
                if (isRead && !file.string().starts_with("assets/texts/")) all += *Place.Read(file);
            }
        return all;
    }

    static std::string_view WordAt(std::string_view text, size_t start)
    {
        size_t end = start;
        while (end < text.size() && (std::isalnum(uint8_t(text[end])) || text[end] == '_' || text[end] == '.')) ++end;
        return text.substr(start, end - start);
    }

    // The words that stand between this opening and a double quote.
    static std::set<std::string_view> QuotedAfter(std::string_view opening, std::string_view text)
    {
        std::set<std::string_view> words;
        for (size_t at = text.find(opening); at != text.npos; at = text.find(opening, at + 1))
        {
            const std::string_view word = WordAt(text, at + opening.size());
            if (!word.empty() && text.substr(at + opening.size() + word.size()).starts_with('"')) words.insert(word);
        }
        return words;
    }

    // The places for values, such as # and {0}, in any order.
    static std::multiset<std::string> BlanksOf(const std::string& text)
    {
        std::multiset<std::string> blanks;
        for (size_t at = text.find_first_of("#${"); at != text.npos; at = text.find_first_of("#${", at + 1))
            blanks.insert(text.substr(at, text[at] == '{' ? 2 : 1));
        return blanks;
    }
};

TEST_F(AuthoredTexts, BothLanguagesHaveTheSameKeysAndBlanks)
{
    for (const auto& [key, text] : Persian) EXPECT_TRUE(English.contains(key)) << key << " has no English text";
    for (const auto& [key, text] : English)
    {
        const auto persian = Persian.find(key);
        if (persian == Persian.end()) ADD_FAILURE() << key << " has no Persian text";
        else EXPECT_EQ(BlanksOf(persian->second), BlanksOf(text)) << key;
    }
}

TEST_F(AuthoredTexts, EveryKeyThatIsAskedForExists)
{
    const std::string users = Users();
    for (std::string_view request : TextRequests)
    {
        const auto keys = QuotedAfter(request, users);
        EXPECT_FALSE(keys.empty()) << request;
        for (std::string_view key : keys) EXPECT_TRUE(English.contains(key)) << "there is no text " << key;
    }
}

TEST_F(AuthoredTexts, EveryKeyIsUsed)
{
    const std::string users = Users();
    const auto named = QuotedAfter("\"", users);
    auto isPutTogether = [&](std::string_view key) {
        if (key.starts_with(CountryKey)) return named.contains(key.substr(CountryKey.size()));
        return std::ranges::any_of(KeyEndings, [&](std::string_view ending) {
            return key.ends_with(ending) && named.contains(key.substr(0, key.size() - ending.size()));
        });
    };
    for (const auto& [key, text] : English)
        EXPECT_TRUE(named.contains(key) || isPutTogether(key)) << "nothing names the text " << key;
}
}  // namespace

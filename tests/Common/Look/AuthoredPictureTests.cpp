// The game's own drawings, against the code and the assets that name them.
#include "Engine/Data/Files.h"
#include <gtest/gtest.h>
#include <set>

namespace
{
// Relative, like "assets" and "source" below, so the tests have to run from the folder that holds
// all of them.
const Path Emoji = "node_modules/@lobehub/fluent-emoji-3d/assets";

// Whatever stands between double quotes in files of these kinds, without what follows a +, as in "icons/gift+shadow".
std::set<std::string> QuotedIn(const char* folder, const std::set<std::string>& endings)
{
    std::set<std::string> words;
    for (const Path& file : std::filesystem::recursive_directory_iterator(folder))
    {
        if (!endings.contains(file.extension())) continue;
        const std::string text = *Files("", "").Read(file);
        // The search goes on from the closing quote, so the text between two strings is taken too:
        // "a": "b" gives a, the colon with its space, and b. If nothing ends the last word, end is
        // npos and the loop stops.
        for (size_t at = 0, end = 0; (at = text.find('"', at)) != text.npos; at = end)
        {
            end = text.find_first_of("\"+\n", ++at);
            words.insert(text.substr(at, end - at));
        }
    }
    return words;
}

TEST(AuthoredPictures, EveryDrawingIsNamed)
{
    std::set<std::string> named = QuotedIn("assets", {".json"});
    named.merge(QuotedIn("source", {".h", ".cpp"}));
    const std::set<std::string> held = QuotedIn("assets", {".svg"});  // by other drawings
    for (const Path& file : std::filesystem::recursive_directory_iterator("assets"))
    {
        if (file.extension() != ".svg") continue;
        // For example assets/pictures/kit/title-fa.svg becomes kit/title, the name under which
        // both languages are asked for.
        std::string address = std::filesystem::relative(file, "assets").replace_extension();
        if (address.starts_with("pictures/")) address.erase(0, 9);
        if (address.ends_with("-en") || address.ends_with("-fa")) address.erase(address.size() - 3);
        const std::string group = address.substr(0, address.rfind('-') + 1);  // "kit/banner-" and a colour
        // Without a dash the group is empty. An empty pair of quotes puts an empty word into
        // named, so an empty group must not count as a match.
        EXPECT_TRUE(
            named.contains(address) || held.contains(file.filename()) || (!group.empty() && named.contains(group)))
            << "nothing shows " << file;
    }
}

TEST(AuthoredPictures, OnlyPlayersWriteEmoji)
{
    // The checks below pass when a file is absent, so without this a missing folder would let
    // every word through.
    ASSERT_TRUE(exists(Emoji / "1f34e.webp"));
    for (const std::string& word : QuotedIn("assets", {".json"}))
        if (word.find_first_not_of("0123456789abcdef-") == word.npos)
            EXPECT_FALSE(exists(Emoji / (word + ".webp"))) << word;
}
}  // namespace

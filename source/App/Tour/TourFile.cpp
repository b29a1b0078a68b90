/*
 * Turns a tour file into a flat list of steps. Each line is split into words, and an include line
 * is replaced by the steps of the file it names, read by the same function one level deeper. Each
 * step keeps its own file and line number for later reports.
 */
#include "App/Tour/TourFile.h"
#include <fstream>
#include <utility>

namespace
{
constexpr int DeepestInclude = 8;

// Spaces part words unless they stand in double quotes. A word that begins with # begins a comment.
std::vector<std::string> SplitIntoWords(const std::string& text, const std::string& place)
{
    std::vector<std::string> words;
    bool isInWord = false, isQuoted = false;
    for (char sign : text)
    {
        if (!isQuoted && (sign == ' ' || sign == '\t' || sign == '\r')) isInWord = false;
        else if (!isInWord && sign == '#') break;
        else
        {
            // The word begins before the quote is looked at, so "" gives an empty word, and a"b
            // c"d gives the single word ab cd.
            if (!std::exchange(isInWord, true)) words.emplace_back();
            if (sign == '"') isQuoted = !isQuoted;
            else words.back() += sign;
        }
    }
    if (isQuoted) throw std::runtime_error(place + ": a quote is not closed");
    return words;
}

// A file for trying things out may lie anywhere and still use the shared steps.
std::filesystem::path Included(const std::string& name, const std::filesystem::path& by)
{
    const std::filesystem::path beside = by.parent_path() / (name + ".txt");
    return exists(beside) ? beside : ToursFolder / (name + ".txt");
}

void ReadInto(std::vector<TourLine>& lines, const std::filesystem::path& file, int depth)
{
    std::ifstream in(file);
    if (!in) throw std::runtime_error("cannot read " + file.string());
    // The first file has depth 0, so eight nested includes are allowed and the ninth throws. This
    // stops files that include each other in a circle.
    if (depth > DeepestInclude) throw std::runtime_error(file.string() + " includes itself");
    int number = 0;
    for (std::string text; std::getline(in, text);)
    {
        const std::string place = file.string() + ":" + std::to_string(++number);
        std::vector<std::string> words = SplitIntoWords(text, place);
        if (words.size() == 2 && words[0] == "include") ReadInto(lines, Included(words[1], file), depth + 1);
        else if (!words.empty()) lines.push_back({place, text, std::move(words)});
    }
}
}  // namespace

std::vector<TourLine> ReadTourFile(const std::filesystem::path& file)
{
    std::vector<TourLine> lines;
    ReadInto(lines, file, 0);
    return lines;
}

std::string Joined(Words words, std::string_view between)
{
    std::string joined;
    // Compares addresses and not contents, so a later word equal to the first still gets its
    // separator.
    for (const std::string& word : words) joined.append(&word == words.data() ? "" : between).append(word);
    return joined;
}

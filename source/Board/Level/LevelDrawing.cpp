/*
 * Turns boards drawn as text into grids that are indexed by column, then row. A level board reads
 * its signs first, because the words of its rows are then looked up letter by letter; tutorial
 * cells have a fixed set of signs and need no such table. Both go through ReadRows, which checks
 * the size and turns rows of words into columns of cells. Faults are reported through
 * Reading::Fail, and the code behind such a call counts on it not returning.
 */
#include "Board/Level/LevelDrawing.h"
#include <map>
#include <sstream>

using namespace Core;

namespace
{
using Slot = GridCellType GridInitData::*;

// Pairs the place names used in the file with the members they fill, so that ReadCell can set a
// slot without a branch for each.
constexpr std::pair<const char*, Slot> Slots[] = {
    {"Middle", &GridInitData::Middle},
    {"Bottom", &GridInitData::Bottom},
    {"Top", &GridInitData::Top},
    {"ParentBottom", &GridInitData::ParentBottom},
    {"ParentMiddle", &GridInitData::ParentMiddle},
    {"ParentTop", &GridInitData::ParentTop},
};

struct Sign
{
    Slot Where;
    GridCellType Type;
};

const Json& Part(const Json& json, std::string_view name, Reading& reading)
{
    const Json* part = json.Find(name);
    // Fail must not return here, as the next line dereferences the pointer.
    if (!part) reading.Fail(std::string(name) + " is missing");
    return *part;
}

// A random piece, a cell left empty, no cell at all and a dropper need no explanation in the file.
std::map<char, Sign> ReadSigns(const Json& json, Reading& reading)
{
    std::map<char, Sign> signs{{'.', {&GridInitData::Middle, GridCellType::Normal}},
        {'_', {&GridInitData::Middle, GridCellType::Empty}}, {'-', {&GridInitData::Middle, GridCellType::None}},
        {'v', {&GridInitData::Middle, GridCellType::DroppingCell}}};
    for (const Json::Member& slot : json.Members())
    {
        Reading::Step inSlot(reading, slot.Name);
        auto known = std::ranges::find(Slots, slot.Name, [](const auto& s) { return std::string_view(s.first); });
        if (known == std::end(Slots)) reading.Fail("a cell has no such place");
        for (const Json::Member& sign : slot.Value.Members())
        {
            Reading::Step inSign(reading, sign.Name);
            // The size is in bytes, and ReadCell walks a word byte by byte, so a letter that takes
            // several bytes in UTF-8 is refused.
            if (sign.Name.size() != 1) reading.Fail("a sign is one letter");
            GridCellType type{};
            FieldRules<GridCellType>::Read(type, sign.Value, reading, {});
            // insert leaves an existing entry alone and reports false. That covers the four
            // built-in signs too, so a file cannot give v another meaning.
            if (!signs.insert({sign.Name[0], {known->second, type}}).second)
                reading.Fail("the sign has a meaning already");
        }
    }
    return signs;
}

GridInitData ReadCell(const std::string& word, const std::map<char, Sign>& signs, Vector2Int at, Reading& reading)
{
    GridInitData cell;
    std::string filled;
    for (char letter : word)
    {
        auto sign = signs.find(letter);
        if (sign == signs.end()) reading.Fail("cell " + at.ToString() + ": the sign " + letter + " has no meaning");
        // One slot holds one thing: with a for Middle and b for Top, ab fills both, but .a is
        // refused because the dot is a Middle sign as well. A letter written twice fails in the
        // same way.
        for (char other : filled)
            if (signs.at(other).Where == sign->second.Where)
                reading.Fail("cell " + at.ToString() + ": " + other + " and " + letter + " share a place");
        filled += letter;
        cell.*sign->second.Where = sign->second.Type;
    }
    return cell;
}

// Rows of words to columns of cells.
template <class Grid, class ReadWord> void ReadRows(Grid& to, const Json& json, Reading& reading, ReadWord read)
{
    const Json::List& rows = json.Items();
    if (int(rows.size()) < LevelData::MinSize || int(rows.size()) > LevelData::MaxHeight)
        reading.Fail("a board has " + std::to_string(LevelData::MinSize) + " to " +
                     std::to_string(LevelData::MaxHeight) + " rows");
    // Filled apart and moved over at the end, so a drawing that fails halfway leaves the old grid
    // as it was.
    Grid grid;
    for (size_t y = 0; y < rows.size(); ++y)
    {
        Reading::Step inRow(reading, y);
        std::istringstream words(rows[y].AsText());
        size_t x = 0;
        // Any run of blanks parts two words, so a drawing may be padded to line up its columns.
        for (std::string word; words >> word; ++x)
        {
            if (y == 0) grid.emplace_back();
            // The first row makes the columns and later rows must fit them. A surplus word is not
            // stored but still counted, so the message below can tell the true length.
            if (x < grid.size()) grid[x].push_back(read(word, Vector2Int{int(x), int(y)}));
        }
        if (x != grid.size())
            reading.Fail("the row has " + std::to_string(x) + " cells, the first one " + std::to_string(grid.size()));
        if (int(x) < LevelData::MinSize || int(x) > LevelData::MaxWidth)
            reading.Fail("a row has " + std::to_string(LevelData::MinSize) + " to " +
                         std::to_string(LevelData::MaxWidth) + " cells");
    }
    to = std::move(grid);
}
}  // namespace

void FieldRules<LevelGrid>::Read(LevelGrid& to, const Json& json, Reading& reading, FieldRule)
{
    std::map<char, Sign> signs;
    // A misspelt member is refused rather than passed over.
    for (const Json::Member& member : json.Members())
        if (member.Name != "Signs" && member.Name != "Rows") reading.Fail("there is no member " + member.Name);
    {
        Reading::Step in(reading, "Signs");
        signs = ReadSigns(json["Signs"], reading);
    }
    const Json& rows = Part(json, "Rows", reading);
    Reading::Step in(reading, "Rows");
    ReadRows(
        to, rows, reading, [&](const std::string& word, Vector2Int at) { return ReadCell(word, signs, at, reading); });
}

void FieldRules<TutorialCells>::Read(TutorialCells& to, const Json& json, Reading& reading, FieldRule)
{
    ReadRows(to, json, reading, [&](const std::string& word, Vector2Int at) {
        // Order and repeats do not matter: ih means the same as hi, and a lone dot leaves both
        // flags off.
        if (word.find_first_not_of(".hi") != word.npos)
            reading.Fail("cell " + at.ToString() + ": the signs are . h i and hi");
        return TutorialCell{.Highlighted = word.find('h') != word.npos, .Interactable = word.find('i') != word.npos};
    });
}

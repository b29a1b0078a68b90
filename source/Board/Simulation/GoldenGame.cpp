/*
 * Records games as lists of commands with a hash, and replays them to get the hash again. Each
 * step of a game becomes a line of JSON, and all lines of a game run through one hash in order, so
 * a difference in any of them should show in the final number. Recording first lets a player
 * choose the commands and then replays them for the hash, the same way a later comparison would.
 */
#include "Board/Simulation/GoldenGame.h"
#include "Board/Grid/GridJson.h"
#include "Board/Simulation/Player.h"
#include "Engine/Data/Assets.h"
#include <algorithm>
#include <cctype>
#include <fstream>
#include <sstream>

namespace Core
{
namespace
{
// Xors each byte in and then multiplies, wrapping at 64 bits, so the order of the bytes matters.
// Reading them as unsigned char keeps the result independent of whether char is signed.
class Hasher
{
public:
    void Add(const std::string& text)
    {
        for (unsigned char c : text) Value = (Value ^ c) * 1099511628211u;
    }
    uint64_t Value = 14695981039346656037u;
};

constexpr int RandomGames = 10;  // after one sensible game of every level

// Each change with its class as "$type", the records in it without.
Json NameChanges(const Json& typed)
{
    // A list written with its type is an object around "$values"; only the list itself is kept.
    if (const Json* values = typed.Find("$values")) return NameChanges(*values);
    Json named = typed;
    if (typed.IsList())
        for (Json& item : named.Items()) item = NameChanges(item);
    if (!typed.IsObject()) return named;
    for (Json::Member& member : named.Members()) member.Value = NameChanges(member.Value);
    std::string type = typed["$type"].AsText();  // "Core.FillChange, Game"
    // "Core.FillChange, Game" is cut to "Core.FillChange" here and to "FillChange" below. A type
    // that does not end in "Change" loses its "$type" altogether.
    type = type.substr(0, type.find(','));
    if (type.ends_with("Change")) named["$type"] = type.substr(type.rfind('.') + 1);
    else named.Remove("$type");
    return named;
}

Json TreeOf(const Change& root)
{
    JsonWriter writer(WithTypes);
    FieldRules<Change>::Write(root, writer, {});
    return NameChanges(Json::Parse(writer.Take()));
}
}  // namespace

// The names and their order are part of what is hashed, so changing either invalidates recorded
// hashes. Generator and goals come from the game, not from the result: call this before the next
// request is made.
std::string JsonLine(SimulatedGame& game, const GridResult& result, bool moved)
{
    JsonWriter writer;
    writer.Begin('{');
    writer.Name("moved");
    writer.Bool(moved);
    writer.Name("change");
    if (result.Root) writer.Value(TreeOf(*result.Root));
    else writer.Null();
    writer.Name("grid");
    FieldRules<GridCells>::Write(result.FinalGrid->Grid(), writer, {});
    writer.Name("logic");
    FieldRules<RandomState>::Write(game.Model.Random.SaveState(), writer, {});
    writer.Name("moves");
    writer.Whole(result.RemainingMoves);
    writer.Name("goals");
    FieldRules<std::vector<PieceMadeCount>>::Write(game.Model.Goals.GetRemainingGoals(), writer, {});
    writer.Name("ended");
    writer.Bool(result.IsGameEnded);
    writer.Name("won");
    writer.Bool(result.IsWin);
    writer.End('}');
    return writer.Take();
}

uint64_t GoldenGame::Play(Assets& source, const BoardAssets& assets) const
{
    SimulatedGame game(*source.Load<LevelData>(Level), assets, Seed);
    Hasher hash;
    // The generated board counts as the first line, so a difference in generation shows even
    // without commands.
    hash.Add(JsonLine(game, game.Result(), false));
    for (const Command& command : Commands)
    {
        // Read before the request, as a move counts as made only if the number left has dropped.
        int moves = game.Model.Controller.GetRemainingMoves();
        GridResult result = game.Do(command);
        hash.Add(JsonLine(game, result, result.RemainingMoves < moves));
    }
    return hash.Value;
}

// A line is "levels/3 17 8c1f… swap 1 2 1 3; tap 4 4; …".
std::vector<GoldenGame> GoldenGame::Read(const std::string& file)
{
    std::ifstream lines(file);
    if (!lines) throw std::runtime_error("cannot read " + file);
    std::vector<GoldenGame> games;
    for (std::string line; std::getline(lines, line);)
    {
        std::istringstream words(line);
        GoldenGame& game = games.emplace_back();
        words >> game.Level >> game.Seed >> std::hex >> game.Hash;
        // The hex mode set for the hash does not reach the coordinates, because Parse reads each
        // command from a stream of its own.
        for (std::string command; std::getline(words, command, ';');) game.Commands.push_back(Command::Parse(command));
    }
    return games;
}

void RecordGoldenGames(const std::string& file, Assets& source, const BoardAssets& assets)
{
    std::ofstream lines(file);
    const auto isOnTheRoad = [](const std::string& address) { return std::isdigit(address[address.find('/') + 1]); };
    // Counts only addresses with a digit after the slash, such as "levels/3". The loop below
    // expects these to be numbered from 1 without gaps.
    const int levels = int(std::ranges::count_if(source.In("levels"), isOnTheRoad));
    for (int i = 0; i < levels + RandomGames; ++i)
    {
        // With 20 levels, i = 20 starts again at levels/1 with seed 20001, now in random style.
        GoldenGame game{.Level = "levels/" + std::to_string(i % levels + 1), .Seed = i * 1000 + 1};
        PlayLevel(*source.Load<LevelData>(game.Level), assets, game.Seed,
            i < levels ? Player::Style::Hint : Player::Style::Random,
            [&](const Command& command, const GridResult&, bool) { game.Commands.push_back(command); });
        // Back to decimal after the hash, or the next line's seed would be written in hex.
        lines << game.Level << ' ' << game.Seed << ' ' << std::hex << game.Play(source, assets) << std::dec;
        for (size_t c = 0; c < game.Commands.size(); ++c) lines << (c ? "; " : " ") << game.Commands[c].ToString();
        lines << '\n';
    }
    // Flushing first brings out errors that buffering has held back; a file that could not be
    // opened fails here too.
    if (!lines.flush()) throw std::runtime_error("cannot write " + file);
}
}  // namespace Core

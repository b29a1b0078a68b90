// Plays levels without a window, by script or by the thousand.
#include "Engine/Data/Assets.h"
#include "Gameplay/Core/LevelCheck.h"
#include "Gameplay/Simulation/Player.h"
#include <atomic>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <thread>
#include <unistd.h>

using namespace Core;

namespace
{
constexpr const char* Help = R"(./tools/simulate LEVEL [options]      LEVEL: a number of ours, or a level file

  --script FILE      plays the commands of a file (- reads them from the terminal), one a line:
                       swap x y x y      tap x y      power ExplodeCell|Column|Row|Shuffle x y
                       moves             buys the next extra-move step
                       consume           after a win: turns one remaining move into a rocket
                       end               after a win: launches the boosters that are left
  --play random|hint plays by itself; random tries anything, hint plays sensibly
  --games N          plays N games and says how they went
  --seed N           of the first game; the next ones count on
  --threads N        for --games
  --json             one line of JSON for the start and for each command
  --assets DIR       another folder of authored data
)";

struct Options
{
    std::string Level, Script, Assets = "assets";
    std::optional<Player::Style> Play;
    int Seed = 1, Games = 0, Threads = 1;
    bool IsJson = false;
};

struct Misuse : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

Options Read(const std::vector<std::string>& arguments)
{
    Options options;
    size_t at = 0;
    auto value = [&]() -> const std::string& {
        if (++at == arguments.size()) throw Misuse(arguments[at - 1] + " needs a value");
        return arguments[at];
    };
    auto number = [&](int least) {
        const std::string& name = arguments[at];
        const std::string& text = value();
        size_t end = 0;
        long long number = 0;
        try { number = std::stoll(text, &end); }
        catch (const std::exception&) {}
        if (end != text.size() || number < least || number > std::numeric_limits<int>::max()) throw Misuse(name + ": this is no number for it: " + text);
        return int(number);
    };
    for (; at < arguments.size(); ++at)
    {
        const std::string& option = arguments[at];
        if (option == "--script") options.Script = value();
        else if (option == "--assets") options.Assets = value();
        else if (option == "--seed") options.Seed = number(std::numeric_limits<int>::min());
        else if (option == "--games") options.Games = number(1);
        else if (option == "--threads") options.Threads = number(1);
        else if (option == "--json") options.IsJson = true;
        else if (option == "--play")
        {
            options.Play = ValueOf<Player::Style>(value() == "random" ? "Random" : arguments[at] == "hint" ? "Hint" : "");
            if (!options.Play) throw Misuse("--play takes random or hint");
        }
        else if (option.starts_with("--")) throw Misuse("there is no option " + option);
        else if (options.Level.empty()) options.Level = option;
        else throw Misuse("one level at a time, please: " + option);
    }
    if (options.Level.empty()) throw Misuse("which level?");
    return options;
}

LevelData ReadLevel(const Options& options, Assets& assets, const ItemsDataCollection& pieces)
{
    LevelData level;
    if (options.Level.find_first_not_of("0123456789") == std::string::npos)
    {
        level = *assets.Load<LevelData>("levels/" + options.Level);
        level.Name = options.Assets + "/levels/" + options.Level + ".json";
    }
    else
    {
        Path file = std::filesystem::absolute(options.Level);
        Files place("", file.parent_path());
        if (file.extension() != ".json") throw Misuse("a level file ends with .json: " + options.Level);
        level = *Assets(place).Load<LevelData>(file.stem().string());
        level.Name = options.Level;
    }
    CheckLevel(level, pieces);
    return level;
}
}  // namespace

// Plays levels without a window, by script or by the thousand.
#include "CountAllocations.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/Assets.h"
#include "Gameplay/Core/Level/LevelCheck.h"
#include "Gameplay/Reports/ReportReplay.h"
#include "Gameplay/Simulation/Benchmark.h"
#include "Gameplay/Simulation/BoardText.h"
#include "Gameplay/Simulation/GoldenGame.h"
#include "Gameplay/Simulation/Player.h"
#include "Gameplay/Simulation/TrustedSeeds.h"
#include <atomic>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <map>
#include <thread>
#include <unistd.h>

using namespace Core;

namespace
{
constexpr const char* Help = R"(./tools/simulate LEVEL [options]      LEVEL: a number of ours, or a level file
./tools/simulate --bench              what playing costs
./tools/simulate --record FILE        plays the golden games anew and writes them down
./tools/simulate --report FILE        plays the moves of a fault report again, up to the fault

  --script FILE      plays the commands of a file (- reads them from the terminal), one a line:
                       swap x y x y      tap x y      power ExplodeCell|Column|Row|Shuffle x y
                       moves             buys the next extra-move step
                       consume           after a win: turns one remaining move into a rocket
                       end               after a win: launches the boosters that are left
  --play STYLE       plays by itself: random tries anything, hint plays sensibly, hasty overlooks most moves
  --moves N          gives the level so many moves
  --games N          plays N games and says how they went
  --seed N           of the first game; the next ones count on
  --threads N        for --games
  --find-seeds N     seeds that give the level a good start, for its TrustedSeeds
  --json             one line of JSON for the start and for each command
  --assets DIR       another folder of authored data
)";

struct Options
{
    std::string Level, Script, Record, Report, Assets = "assets";
    std::optional<Player::Style> Play;
    int Seed = 1, Games = 0, Threads = 1, Moves = 0, Seeds = 0;
    bool IsJson = false, IsBench = false, IsHelp = false;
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
        const auto number = ParseNumber<int>(text);
        if (!number || *number < least) throw Misuse(name + ": this is no number for it: " + text);
        return *number;
    };
    for (; at < arguments.size(); ++at)
    {
        const std::string& option = arguments[at];
        if (option == "--script") options.Script = value();
        else if (option == "--assets") options.Assets = value();
        else if (option == "--seed") options.Seed = number(std::numeric_limits<int>::min());
        else if (option == "--games") options.Games = number(1);
        else if (option == "--moves") options.Moves = number(1);
        else if (option == "--threads") options.Threads = number(1);
        else if (option == "--find-seeds") options.Seeds = number(1);
        else if (option == "--json") options.IsJson = true;
        else if (option == "--bench") options.IsBench = true;
        else if (option == "--help") options.IsHelp = true;
        else if (option == "--record") options.Record = value();
        else if (option == "--report") options.Report = value();
        else if (option == "--play")
        {
            const std::map<std::string, Player::Style> styles{
                {"random", Player::Style::Random}, {"hint", Player::Style::Hint}, {"hasty", Player::Style::Hasty}};
            const auto style = styles.find(value());
            if (style == styles.end()) throw Misuse("--play takes random, hint or hasty");
            options.Play = style->second;
        }
        else if (option.starts_with("--")) throw Misuse("there is no option " + option);
        else if (options.Level.empty()) options.Level = option;
        else throw Misuse("one level at a time, please: " + option);
    }
    if (options.Level.empty() && !options.IsBench && !options.IsHelp && options.Record.empty() &&
        options.Report.empty())
        throw Misuse("which level? --help tells more");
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

void Show(const Options& options, SimulatedGame& game, const std::string& what, const GridResult& result, bool moved)
{
    if (options.IsJson)
    {
        std::cout << JsonLine(game, result, moved) << '\n';
        return;
    }
    std::cout << '\n' << what << ": " << result.RemainingMoves << " moves left";
    for (const PieceMadeCount& goal : game.Model.Goals.GetRemainingGoals())
        std::cout << ", " << goal.Id << ' ' << goal.Count;
    std::cout << (result.IsWin            ? ", won"
                     : result.IsGameEnded ? ", lost"
                                          : "")
              << '\n'
              << BoardText(result.FinalGrid->Grid(), isatty(STDOUT_FILENO));
}

void PlayScript(const Options& options, SimulatedGame& game)
{
    std::ifstream file;
    if (options.Script != "-") file.open(options.Script);
    std::istream& script = options.Script == "-" ? std::cin : file;
    if (!script) throw Misuse("cannot read " + options.Script);
    std::string line;
    for (int number = 1; std::getline(script, line); ++number)
    {
        if (line.find_first_not_of(" \t\r") == std::string::npos || line[0] == '#') continue;
        Command command;
        try
        {
            command = Command::Parse(line);
        }
        catch (const std::invalid_argument& error)
        {
            throw Misuse(options.Script + " line " + std::to_string(number) + ": " + error.what());
        }
        int moves = game.Model.Controller.GetRemainingMoves();
        GridResult result;
        try
        {
            result = game.Do(command);
        }
        catch (const std::logic_error& error)  // asked for at the wrong time: nothing happened
        {
            std::cerr << line << ": " << error.what() << '\n';
            result = game.Result();
        }
        Show(options, game, line, result, result.RemainingMoves < moves);
        std::cout.flush();
    }
}

void PlayOneGame(const Options& options, const LevelData& level, const BoardAssets& assets)
{
    SimulatedGame game(level, assets, options.Seed);
    Show(options, game, "start", game.Result(), false);
    if (!options.Script.empty()) return PlayScript(options, game);
    if (!options.Play) return;
    PlayToEnd(
        game, *options.Play, assets, options.Seed, [&](const Command& command, const GridResult& result, bool moved) {
            Show(options, game, command.ToString(), result, moved);
        });
}

std::string LevelOf(const GameReport& report, Assets& source)
{
    for (const std::string& address : source.In("levels"))
        if (source.Load<LevelData>(address)->UniqueId() == report.LevelUniqueId) return address;
    throw Misuse("no level has the id of the report's: " + report.LevelUniqueId);
}

std::string ToString(const RecordedStep& move)
{
    if (move.From != move.To) return Command{Command::Kind::Swap, move.From, move.To, {}}.ToString();
    const auto kind = move.PowerUpType ? Command::Kind::Power : Command::Kind::Tap;
    return Command{kind, move.From, {}, move.PowerUpType.value_or(PowerUpType{})}.ToString();
}

void PlayReport(const Options& options, Assets& source, const BoardAssets& assets)
{
    Files place("", "");
    const std::optional<Bytes> text = place.Read(options.Report);
    if (!text) throw Misuse("there is no file " + options.Report);
    const GameReport report = GameReport::Deserialize(*text);
    const std::string address = LevelOf(report, source);
    const auto level = source.Load<LevelData>(address);
    std::cerr << address << ", seed " << report.Seed << ", played with commit " << report.GameCommit
              << "; a fault of the "
              << (report.IsLogicFault ? "board's model\n" : "board's view, which is not shown here\n");
    if (report.Revision != level->Revision())
        std::cerr << "The level has changed since: from revision " << report.Revision << " to " << level->Revision()
                  << "\n";

    ReportReplay replay(report, *level, assets);
    Show(options, replay.Game, "start", replay.Game.Result(), false);
    while (!replay.IsOver())
    {
        const std::string move = ToString(replay.NextMove());
        const int moves = replay.Game.Model.Controller.GetRemainingMoves();
        const GridResult result = replay.Play();
        Show(options, replay.Game, result.Root ? move : move + ", which failed", result, result.RemainingMoves < moves);
    }
    if (!replay.IsAsReported())
        std::cerr << "The board went another way than in the report: play it with the commit that is named there.\n";
}

// A game that throws is told with its seed, and the others go on.
GameRecord PlayOrTell(const Options& options, const LevelData& level, const BoardAssets& assets, int seed)
{
    try
    {
        return PlayLevel(level, assets, seed, options.Play.value_or(Player::Style::Hint));
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "seed %d: %s\n", seed, error.what());
        return {.Faults = 1};
    }
}

// Each different error once, with how often it was logged. False when there was any.
bool PrintErrors(const LogWatch& log)
{
    std::map<std::string, int> errors;
    for (const LogLine& line : log.Lines)
        if (line.Level == LogLevel::Error) ++errors[line.Text];
    for (const auto& [text, count] : errors) std::printf("error: %s (%d times)\n", text.c_str(), count);
    return errors.empty();
}

// Tells which goal the board cannot give.
void ShowEndOfFirstGame(const Options& options, const LevelData& level, const BoardAssets& assets)
{
    SimulatedGame game(level, assets, options.Seed);
    PlayToEnd(game, options.Play.value_or(Player::Style::Hint), assets, options.Seed);
    Show(options, game, "never won; the first game ended so", game.Result(), false);
}

// False when a game failed or logged an error.
bool PlayManyGames(const Options& options, const LevelData& level, const BoardAssets& assets)
{
    LogWatch log;
    std::vector<GameRecord> records(size_t(options.Games));
    std::atomic<int> next = 0, done = 0;
    auto start = std::chrono::steady_clock::now();
    std::vector<std::thread> workers;
    for (int i = 0; i < options.Threads; ++i)
        workers.emplace_back([&] {
            for (int game; (game = next++) < options.Games; ++done)
                records[size_t(game)] = PlayOrTell(options, level, assets, options.Seed + game);
        });
    if (isatty(STDERR_FILENO))
    {
        for (; done < options.Games; std::this_thread::sleep_for(std::chrono::milliseconds(100)))
        {
            int filled = int(40ll * done / options.Games);
            std::cerr << "\r[" << std::string(size_t(filled), '#') << std::string(size_t(40 - filled), ' ') << "] "
                      << done << " of " << options.Games << std::flush;
        }
        std::cerr << "\r\033[K";
    }
    for (std::thread& worker : workers) worker.join();
    double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();

    GameRecord sum;
    int won = 0, stuck = 0;
    for (const GameRecord& record : records)
    {
        won += record.IsWon;
        stuck += record.IsStuck;
        sum.MovesUsed += record.MovesUsed;
        sum.Swaps += record.Swaps;
        sum.Faults += record.Faults;
    }
    std::printf("won: %.1f %%\nmoves_used: %.1f of %d\n", 100.0 * won / options.Games,
        double(sum.MovesUsed) / options.Games, level.MoveCount());
    if (stuck) std::printf("never_ended: %d\n", stuck);
    if (sum.Faults) std::printf("failed_requests: %d\n", sum.Faults);
    std::printf("games_per_second: %.0f\nswaps_per_second: %.0f\n", options.Games / seconds, sum.Swaps / seconds);
    if (!won) ShowEndOfFirstGame(options, level, assets);
    return PrintErrors(log) && sum.Faults == 0;
}

// False when there are too few.
bool PrintTrustedSeeds(const Options& options, const LevelData& level, const BoardAssets& assets)
{
    if (level.SkipSeedGeneration) throw Misuse(level.Name + " keeps its own seeds: it has SkipSeedGeneration");
    const std::vector<int> seeds = FindTrustedSeeds(level, assets, options.Seed, options.Seeds);
    std::printf("\"TrustedSeeds\": [");
    for (size_t i = 0; i < seeds.size(); ++i) std::printf(i ? ", %d" : "%d", seeds[i]);
    std::printf("]\n");
    return int(seeds.size()) == options.Seeds;
}

int Run(const Options& options)
{
    if (options.IsHelp)
    {
        std::cout << Help;
        return 0;
    }
    Files place("", options.Assets);
    Assets source(place);
    BoardAssets assets(source);
    if (options.IsBench || options.Games || options.Seeds) Log::Off();
    if (options.IsBench)
    {
        for (const Measure& measure : RunBenchmark(assets, [] { return Allocations; }))
            std::printf("%s: %.6g\n", measure.Name.c_str(), measure.Value);
        return 0;
    }
    if (!options.Record.empty())
    {
        RecordGoldenGames(options.Record, source, assets);
        return 0;
    }
    if (!options.Report.empty())
    {
        PlayReport(options, source, assets);
        return 0;
    }
    LevelData level = ReadLevel(options, source, *assets.Pieces);
    if (options.Moves) level.SetMoveCount(options.Moves);
    if (options.Seeds) return PrintTrustedSeeds(options, level, assets) ? 0 : 1;
    if (options.Games) return PlayManyGames(options, level, assets) ? 0 : 1;
    PlayOneGame(options, level, assets);
    return 0;
}
}  // namespace

int main(int count, char** arguments)
{
    try
    {
        return Run(Read({arguments + 1, arguments + count}));
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << '\n';
    }
    return 1;
}

// Plays levels without a window, by script or by the thousand.
#include "Board/Level/LevelCheck.h"
#include "Board/Level/LevelIdCollection.h"
#include "Board/Simulation/Benchmark.h"
#include "Board/Simulation/BoardText.h"
#include "Board/Simulation/GoldenGame.h"
#include "Board/Simulation/Player.h"
#include "Board/Simulation/TrustedSeeds.h"
#include "CountAllocations.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Data/Assets.h"
#include "Gameplay/Reports/ReportReplay.h"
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
constexpr const char* ScriptHelp = R"(
The commands of a script, one a line:
  swap x y x y      tap x y      power ExplodeCell|Column|Row|Shuffle x y
  moves             buys the next extra-move step
  consume           after a win: turns one remaining move into a rocket
  end               after a win: launches the boosters that are left
)";

struct Options
{
    std::string Level, Script, Record, Report, NewId, Assets = "assets";
    std::optional<Player::Style> Play;
    int Seed = 1, Games = 0, Threads = 1, Moves = 0, Seeds = 0;
    bool IsJson = false, IsBench = false, IsHelp = false;
};

Player::Style StyleNamed(const std::string& name)
{
    const std::map<std::string, Player::Style> styles{
        {"random", Player::Style::Random}, {"hint", Player::Style::Hint}, {"hasty", Player::Style::Hasty}};
    const auto style = styles.find(name);
    if (style == styles.end()) throw std::invalid_argument("--play takes random, hint or hasty");
    return style->second;
}

void AddOptions(CommandLine& line, Options& options)
{
    const auto keep = [](std::string& to) { return [&to](auto& text) { to = text; }; };
    const auto raise = [](bool& flag) { return [&flag](auto&) { flag = true; }; };
    const auto count = [](int& to) {
        return [&to](auto& text) {
            to = CommandLine::WholeNumber(text);
            if (to < 1) throw std::invalid_argument(text + " is too few");
        };
    };
    line.Add("--script", "FILE", "plays its commands; - reads them from the terminal", keep(options.Script));
    line.Add("--play", "STYLE",
        "plays by itself: random tries anything, hint plays sensibly, hasty overlooks most moves",
        [&](auto& text) { options.Play = StyleNamed(text); });
    line.Add("--moves", "N", "gives the level so many moves", count(options.Moves));
    line.Add("--games", "N", "plays so many games and says how they went", count(options.Games));
    line.Add("--seed", "N", "of the first game; the next ones count on",
        [&](auto& text) { options.Seed = CommandLine::WholeNumber(text); });
    line.Add("--threads", "N", "for --games", count(options.Threads));
    line.Add("--find-seeds", "N", "seeds that give the level a good start, for its TrustedSeeds", count(options.Seeds));
    line.Add("--json", "", "one line of JSON for the start and for each command", raise(options.IsJson));
    line.Add("--new-id", "NAME", "without a level: an id that no level has yet, for the UniqueId of a new one",
        keep(options.NewId));
    line.Add("--assets", "FOLDER", "another folder of authored data", keep(options.Assets));
    line.Add("--bench", "", "without a level: prints what playing costs", raise(options.IsBench));
    line.Add(
        "--record", "FILE", "without a level: plays the golden games anew and writes them down", keep(options.Record));
    line.Add("--report", "FILE", "without a level: plays the moves of a fault report again, up to the fault",
        keep(options.Report));
    line.Add("--help", "", "this list", raise(options.IsHelp));
    line.TakeOtherWords([&](auto& word) {
        if (!options.Level.empty()) throw std::invalid_argument("one level at a time, please: " + word);
        options.Level = word;
    });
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
        Path file = std::filesystem::absolute(CommandLine::PathOf(options.Level));
        Files place("", file.parent_path());
        if (file.extension() != ".json") throw std::invalid_argument("a level file ends with .json: " + options.Level);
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
    if (!script) throw std::invalid_argument("cannot read " + options.Script);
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
            throw std::invalid_argument(options.Script + " line " + std::to_string(number) + ": " + error.what());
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
    throw std::runtime_error("no level has the id of the report's: " + report.LevelUniqueId);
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
    if (!text) throw std::runtime_error("there is no file " + options.Report);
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

void PrintNewId(const Options& options, Assets& source)
{
    LevelIdCollection taken;
    for (const std::string& address : source.In("levels"))
        taken.LevelIds.push_back(source.Load<LevelData>(address)->UniqueId());
    std::printf("%s\n", taken.GetNewLevelId(options.NewId).c_str());
}

// False when there are too few.
bool PrintTrustedSeeds(const Options& options, const LevelData& level, const BoardAssets& assets)
{
    if (level.SkipSeedGeneration)
        throw std::invalid_argument(level.Name + " keeps its own seeds: it has SkipSeedGeneration");
    const std::vector<int> seeds = FindTrustedSeeds(level, assets, options.Seed, options.Seeds);
    std::printf("\"TrustedSeeds\": [");
    for (size_t i = 0; i < seeds.size(); ++i) std::printf(i ? ", %d" : "%d", seeds[i]);
    std::printf("]\n");
    return int(seeds.size()) == options.Seeds;
}

int Run(const Options& options)
{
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
    if (!options.NewId.empty())
    {
        PrintNewId(options, source);
        return 0;
    }
    if (options.Level.empty()) throw std::invalid_argument("a level is needed");
    LevelData level = ReadLevel(options, source, *assets.Pieces);
    if (options.Moves) level.SetMoveCount(options.Moves);
    if (options.Seeds) return PrintTrustedSeeds(options, level, assets) ? 0 : 1;
    if (options.Games) return PlayManyGames(options, level, assets) ? 0 : 1;
    PlayOneGame(options, level, assets);
    return 0;
}
}  // namespace

int main(int count, char** words)
{
    Options options;
    CommandLine line;
    AddOptions(line, options);
    try
    {
        line.Read({words + 1, words + count});
        if (!options.IsHelp) return Run(options);
        std::cout << "./tools/simulate LEVEL plays one of our levels, by its number, or a level file.\n"
                  << line.Help() << ScriptHelp;
        return 0;
    }
    catch (const std::invalid_argument& error)
    {
        std::cerr << error.what() << "; ./tools/simulate --help lists the options.\n";
        return 2;
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

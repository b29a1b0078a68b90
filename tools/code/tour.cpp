// Runs tours side by side, each in each language in a process of its own: one that crashes takes no other with it.
#include "App/Tour/Tour.h"
#include "App/Options.h"
#include "App/Tour/TourFile.h"
#include "Engine/Base/CommandLine.h"
#include <cstring>
#include <deque>
#include <fstream>
#include <iostream>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace
{
constexpr unsigned LongestRun = 1200;  // seconds by the wall clock; then it counts as hanging

// An empty Names means every tour in ToursFolder. Shared is the template that RunsOf copies into
// each run before setting its file and language.
struct Request
{
    std::vector<std::string> Names, Languages{"en", "fa"};
    TourSettings Shared;
    // hardware_concurrency may answer 0 when it can't tell; with 0 jobs RunAll would never start a
    // child and would loop forever.
    size_t Jobs = std::max(1u, std::thread::hardware_concurrency());
    bool WantsList = false, WantsHelp = false;
};

std::vector<std::string> AllTours()
{
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(ToursFolder))
        if (entry.path().extension() == ".txt") names.push_back(entry.path().stem().string());
    // A directory is iterated in no particular order, so sorting keeps the list and the starting
    // order the same each time.
    std::ranges::sort(names);
    return names;
}

// The handlers keep a reference to the request, so it must outlive the reading of the options.
void AddTourOptions(CommandLine& options, Request& request)
{
    options.Add("--pictures", "FOLDER", "writes NAME-STEP.LANGUAGE.png there",
        [&](auto& text) { request.Shared.Pictures = text; });
    options.Add("--language", "fa|en", "else both", [&](auto& text) {
        if (text != "fa" && text != "en") throw std::invalid_argument("the language is fa or en");
        // Assigning drops the default pair, so one language is left.
        request.Languages = {text};
    });
    options.Add(
        "--size", "WxH", "of the screen, in pixels", [&](auto& text) { request.Shared.Size = ReadScreenSize(text); });
    options.Add("--slow-frames", "MS", "names the steps with a frame that takes more CPU time",
        [&](auto& text) { request.Shared.SlowFrameMs = CommandLine::Number(text); });
    options.Add(
        "--online-build", "", "every change waits for the server", [&](auto&) { request.Shared.IsOnlineBuild = true; });
    options.Add("--slow-server", "SECONDS", "its answers and sockets are up to so late",
        [&](auto& text) { request.Shared.SlowServer = CommandLine::Number(text); });
    // Zero and negative numbers become 1, and fractions are cut: 2.7 gives 2.
    options.Add("--jobs", "N", "so many at once; else one for each core",
        [&](auto& text) { request.Jobs = size_t(std::max(1.0, CommandLine::Number(text))); });
    options.Add("--list", "", "names the tours", [&](auto&) { request.WantsList = true; });
    options.Add("--help", "", "this list", [&](auto&) { request.WantsHelp = true; });
    options.TakeOtherWords([&](auto& name) { request.Names.push_back(name); });
}

// Makes one run for each pair of name and language: two names in both languages give four runs. A
// missing file throws here, before RunAll has started any child.
std::deque<TourSettings> RunsOf(const Request& request)
{
    if (request.Shared.SlowFrameMs > 0 && !request.Shared.Pictures.empty())
        throw std::invalid_argument("--slow-frames only measures: it takes no --pictures");
    std::deque<TourSettings> runs;
    for (const std::string& name : request.Names.empty() ? AllTours() : request.Names)
        for (const std::string& language : request.Languages)
        {
            TourSettings& run = runs.emplace_back(request.Shared);
            // A name ending in .txt is taken as a path; any other is looked up in ToursFolder.
            run.File = name.ends_with(".txt") ? std::filesystem::path(CommandLine::PathOf(name))
                                              : ToursFolder / (name + ".txt");
            run.Language = language;
            if (!exists(run.File)) throw std::invalid_argument("there is no tour " + name);
        }
    return runs;
}

// The language is part of the title, so the two runs of one tour, which may be going at once,
// write separate logs and reports.
std::string TitleOf(const TourSettings& run) { return run.Name() + "." + run.Language; }
std::filesystem::path LogOf(const TourSettings& run) { return run.Failures / (TitleOf(run) + ".log"); }
std::filesystem::path ReportOf(const TourSettings& run) { return run.Failures / (TitleOf(run) + ".report"); }

// Must not return, or the child would go on in RunAll's loop and start tours itself. The parent
// learns the result from the exit status and the report file.
[[noreturn]] void RunInChild(const TourSettings& run)
{
    // Unless handled, SIGALRM ends the process, and PrintOutcome then shows it as ended by a
    // signal.
    alarm(LongestRun);
    // Reopening comes first, so that stdout becomes a duplicate of the log's descriptor; sharing
    // one file position, the two streams don't overwrite each other.
    if (!std::freopen(LogOf(run).c_str(), "w", stderr) || dup2(fileno(stderr), STDOUT_FILENO) < 0) std::exit(2);
    std::setvbuf(stderr, nullptr, _IONBF, 0);  // a crash must not take the last lines with it
    const TourResult result = Tour(run).Run();
    // The temporary stream closes at the end of this statement; std::exit would not destroy a
    // local one, and its buffer could be lost.
    std::ofstream(ReportOf(run)) << result.Report;
    std::exit(result.HasPassed ? 0 : 1);
}

// A file that can't be opened reads as empty, which is how PrintOutcome notices a missing report.
std::string TextOf(const std::filesystem::path& file)
{
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
}

// A run that crashed, or leaked under the sanitizers, has written no report: its log tells why, from the last step on.
void PrintOutcome(const TourSettings& run, int status, const rusage& used)
{
    // User CPU time of the child, not time by the clock: 2 s and 500000 µs make 2.5.
    const double seconds = double(used.ru_utime.tv_sec) + double(used.ru_utime.tv_usec) / 1e6;
    std::cout << Format("{0} {1} ({2:0.0} s)\n", status == 0 ? "passed" : "FAILED", TitleOf(run), seconds);
    const std::string report = TextOf(ReportOf(run));
    // Removed once read, so a later run that crashes can't show this one's report as its own.
    std::filesystem::remove(ReportOf(run));
    std::cout << report;
    if (status != 0 && report.empty())
    {
        const std::string log = TextOf(LogOf(run));
        const size_t lastStep = log.rfind("info: " + std::string(Tour::StepMark));
        std::cout << log.substr(lastStep == log.npos ? 0 : lastStep);
    }
    if (WIFSIGNALED(status)) std::cout << "    ended by a signal: " << strsignal(WTERMSIG(status)) << "\n";
    if (status != 0) std::cout << "    log: " << absolute(LogOf(run)).string() << "\n";
    std::cout.flush();  // or the next child would print it again
}

// Fills the free places, then waits for one child to end: with 2 jobs and 4 runs, the third starts
// when either of the first two is done.
int RunAll(std::deque<TourSettings> waiting, size_t jobs)
{
    std::map<pid_t, TourSettings> running;
    int passed = 0, failed = 0;
    while (!waiting.empty() || !running.empty())
    {
        for (; !waiting.empty() && running.size() < jobs; waiting.pop_front())
        {
            const pid_t child = fork();
            if (child < 0) throw std::system_error(errno, std::generic_category(), "starting a tour");
            if (child == 0) RunInChild(waiting.front());
            running[child] = waiting.front();
        }
        int status = 0;
        rusage used{};
        // Waits for whichever child ends first. A pid not in the map, such as the -1 of a failed
        // wait, gives an empty handle, and the loop goes round again.
        if (auto ended = running.extract(wait4(-1, &status, 0, &used)))
        {
            PrintOutcome(ended.mapped(), status, used);
            // The raw status is 0 only for a normal exit with code 0, so signals count as failures
            // too.
            ++(status == 0 ? passed : failed);
        }
    }
    std::cout << passed << " passed, " << failed << " failed\n";
    return failed == 0 ? 0 : 1;
}
}  // namespace

int main(int count, char** words)
{
    Request request;
    CommandLine options;
    AddTourOptions(options, request);
    try
    {
        options.Read({words + 1, words + count});
        if (request.WantsHelp) std::cout << "./tools/tour [NAME...] runs the named tours, or all.\n" << options.Help();
        else if (request.WantsList) std::cout << Joined(AllTours(), "\n") << "\n";
        else
        {
            // The children open their logs in this folder, so it has to exist before the first one
            // starts.
            std::filesystem::create_directories(request.Shared.Failures);
            return RunAll(RunsOf(request), request.Jobs);
        }
        return 0;
    }
    catch (const std::exception& error)
    {
        // An exception that leaves a tour in a child also arrives here, through the child's copy
        // of RunAll: the message goes to its log, and the parent counts the 2 as a failure.
        std::cerr << error.what() << "; ./tools/tour --help lists the options.\n";
        return 2;
    }
}

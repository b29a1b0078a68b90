#include "App/Monkey/Monkey.h"
#include "App/Options.h"
#include "App/StartingWallet.h"
#include "App/Tour/Tour.h"
#include "App/Tour/TourSteps.h"
#include "Common/Text/Language.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

namespace
{
// "+1d12h", "+30m", "-45s"
Ticks ReadTimeSpan(const std::string& text)
{
    static const std::map<char, int> SecondsOf = {{'d', 86400}, {'h', 3600}, {'m', 60}, {'s', 1}};
    double seconds = 0;
    for (size_t from = 1; from < text.size();)
    {
        const size_t unit = text.find_first_of("dhms", from);
        if (unit == text.npos) throw std::runtime_error("a span of time is like +1d12h, +30m or -45s");
        seconds += CommandLine::Number(text.substr(from, unit - from)) * SecondsOf.at(text[unit]);
        from = unit + 1;
    }
    return std::chrono::round<Ticks>(std::chrono::duration<double>(text[0] == '-' ? -seconds : seconds));
}

void SetClock(Tour& tour, const std::string& time)
{
    auto& clock = tour.Get<Clock>();
    clock.Set(time.starts_with('+') || time.starts_with('-') ? clock.Utc() + ReadTimeSpan(time) : ReadDate(time));
}

void ClockStep(Tour& tour, Words words)
{
    SetClock(tour, words[0]);
    tour.Step();
}

void AwayStep(Tour& tour, Words words)
{
    tour.Get<Topic<FocusChanged>>().Publish({false});
    tour.Get<Topic<AppPaused>>().Publish();
    SetClock(tour, words[0]);
    tour.Get<Topic<AppResumed>>().Publish();
    tour.Get<Topic<FocusChanged>>().Publish({true});
    tour.Step();
}

void SetWalletStep(Tour& tour, Words words)
{
    SetWallet(tour.Project(), ReadAmounts(tour.Project(), Joined(words, ",")));
    tour.Step();
}

void DiskStep(Tour& tour, Words words)
{
    if (words[0] != "full" && words[0] != "free") throw std::runtime_error("the disk is full or free");
    tour.Disk.reset();
    if (words[0] == "full") tour.Disk.emplace();
}

void MonkeyStep(Tour& tour, Words words)
{
    Monkey monkey(tour, CommandLine::WholeNumber(words[1]));
    monkey.Play(CommandLine::Number(words[0]));
    tour.Print("    " + monkey.Summary() + "\n");
}

bool IsShownOnceSettled(Tour& tour, const std::string& name)
{
    tour.Settle();
    return !tour.Look().Find(name).empty();
}

void IfStep(Tour& tour, Words words)
{
    if (IsShownOnceSettled(tour, words[0])) tour.Do(words.subspan(1));
}

void DoWhile(Tour& tour, Words words, bool isShown)
{
    constexpr int MostRounds = 200;
    for (int round = 0; IsShownOnceSettled(tour, words[0]) == isShown; ++round)
    {
        if (round == MostRounds) throw std::runtime_error(words[0] + (isShown ? " never goes" : " never comes"));
        tour.Do(words.subspan(1));
    }
}

void RepeatStep(Tour& tour, Words words)
{
    for (int left = CommandLine::WholeNumber(words[0]); left > 0; --left) tour.Do(words.subspan(1));
}

void InLanguageStep(Tour& tour, Words words)
{
    if (words[0] != "fa" && words[0] != "en") throw std::runtime_error("the language is fa or en");
    if (tour.Get<Language>().Code() == words[0]) tour.Do(words.subspan(1));
}
}  // namespace

std::span<const TourStep> ProgramSteps()
{
    static constexpr TourStep Steps[] = {
        {"start [OPTION...]", [](Tour& tour, Words words) { tour.Start(words); }},
        {"restart [OPTION...]", [](Tour& tour, Words words) { tour.Start(words); }},
        {"kill [OPTION...]", [](Tour& tour, Words words) { tour.Kill(words); }},
        {"friend STEP...", [](Tour& tour, Words words) { tour.DoAsFriend(words); }},
        {"pause SECONDS", [](Tour& tour, Words words) { tour.Pass(CommandLine::Number(words[0])); }},
        {"clock TIME", ClockStep},
        {"away TIME", AwayStep},
        {"set-wallet AMOUNT...", SetWalletStep},
        {"disk full|free", DiskStep},
        {"monkey SECONDS SEED", MonkeyStep},
        {"if NAME STEP...", IfStep},
        {"while NAME STEP...", [](Tour& tour, Words words) { DoWhile(tour, words, true); }},
        {"until NAME STEP...", [](Tour& tour, Words words) { DoWhile(tour, words, false); }},
        {"repeat COUNT STEP...", RepeatStep},
        {"in fa|en STEP...", InLanguageStep},
    };
    return Steps;
}

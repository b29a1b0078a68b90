#include "App/Tour/Tour.h"
#include "App/Tour/TourSteps.h"
#include "Common/Text/Language.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Interface/Toggle.h"
#include "Framework/Bank/UserWallet.h"
#include <fstream>

namespace
{
double PatienceIn(Words words) { return words.size() > 1 ? CommandLine::Number(words[1]) : Tour::Patience; }

void WaitStep(Tour& tour, Words words)
{
    const std::string& name = words[0];
    tour.Await([&] { return tour.Look().Find(name).empty() ? name + " is not on the screen" : ""; }, PatienceIn(words));
}

void GoneStep(Tour& tour, Words words)
{
    const std::string& name = words[0];
    tour.Await([&] { return tour.Look().Find(name).empty() ? "" : name + " is still there"; }, PatienceIn(words));
}

void AbsentStep(Tour& tour, Words words)
{
    constexpr double Between = 0.1;  // seconds
    const double seconds = words.size() > 1 ? CommandLine::Number(words[1]) : 1;
    for (double passed = 0; passed <= seconds; passed += Between, tour.Pass(Between))
        if (!tour.Look().Find(words[0]).empty()) throw std::runtime_error(words[0] + " is on the screen");
}

void BlockedStep(Tour& tour, Words words)
{
    WaitStep(tour, words);
    tour.Settle();
    const ScreenState screen = tour.Look();
    if (screen.Find(words[0]).empty()) throw std::runtime_error(words[0] + " has gone");
    if (screen.AimAt(words[0]).Obstacle.empty()) throw std::runtime_error(words[0] + " can be pressed");
}

void CountStep(Tour& tour, Words words)
{
    const auto wanted = size_t(CommandLine::Number(words[1]));
    tour.Await([&] {
        const size_t count = tour.Look().Find(words[0]).size();
        return count == wanted ? "" : Format("there are {0}", count);
    });
}

void AwaitText(Tour& tour, const std::string& name, Words text)
{
    const TextPattern pattern(text, tour.Get<Language>());
    tour.Await([&]() -> std::string {
        const ScreenState screen = tour.Look();
        const auto found = screen.Find(name);
        if (found.empty()) return name + " is not on the screen";
        std::vector<std::string> shown;
        for (const SceneObject* object : found)
            for (const std::string& one : screen.TextsIn(*object))
            {
                if (pattern.Matches(one)) return "";
                shown.push_back('"' + TextPattern::Plain(one) + '"');
            }
        return Format(
            "\"{0}\" is not shown, but {1}", pattern.ToString(), shown.empty() ? "no text" : Joined(shown, ", "));
    });
}

void ExpectStep(Tour& tour, Words words) { AwaitText(tour, words[0], words.subspan(1)); }
void TextStep(Tour& tour, Words words) { AwaitText(tour, "", words); }

void SwitchStep(Tour& tour, Words words)
{
    if (words[1] != "on" && words[1] != "off") throw std::runtime_error("a switch is on or off");
    tour.Await([&]() -> std::string {
        const auto found = tour.Look().Find(words[0]);
        const Toggle* toggle = found.empty() ? nullptr : found.front()->FindInChildren<Toggle>();
        if (!toggle) return "there is no switch " + words[0];
        return toggle->IsOn() == (words[1] == "on") ? "" : words[0] + " is not " + words[1];
    });
}

void MarkStep(Tour& tour, Words)
{
    tour.MarkedWallet.clear();
    for (const auto& [id, amount] : tour.Get<UserWallet>().Wallet()) tour.MarkedWallet[id] = amount;
}

// "Coin=50", "Coin>50", "Coin<50"; "Coin+50" and "Coin-50" count from the mark.
std::string WalletObstacle(Tour& tour, const std::string& claim)
{
    const size_t sign = claim.find_last_of("=<>+-");
    if (sign == claim.npos) throw std::runtime_error("an amount is like Coin=50, Coin>50 or Coin+50");
    const std::string id = claim.substr(0, sign);
    const int64_t number = int64_t(CommandLine::Number(claim.substr(sign + 1))), owned = tour.Get<UserWallet>()[id];
    if (claim[sign] == '+' || claim[sign] == '-')
    {
        if (tour.MarkedWallet.empty()) throw std::runtime_error("a change needs a mark before it");
        const int64_t marked = tour.MarkedWallet[id];
        const bool holds = owned - marked == (claim[sign] == '+' ? number : -number);
        return holds ? "" : Format("{0} went from {1} to {2}", id, marked, owned);
    }
    const bool holds = claim[sign] == '=' ? owned == number : claim[sign] == '>' ? owned > number : owned < number;
    return holds ? "" : Format("the wallet has {0}={1}", id, owned);
}

void WalletStep(Tour& tour, Words words)
{
    tour.Await([&]() -> std::string {
        for (const std::string& claim : words)
            if (std::string obstacle = WalletObstacle(tour, claim); !obstacle.empty()) return obstacle;
        return "";
    });
}

TextPattern Anywhere(Words words) { return TextPattern("*" + Joined(words) + "*"); }

void LoggedStep(Tour& tour, Words words)
{
    const TextPattern pattern = Anywhere(words);
    size_t next = 0;
    tour.Await([&] {
        for (const auto& lines = tour.Logged(); next < lines.size(); ++next)
            if (!lines[next].Text.starts_with(Tour::StepMark) && pattern.Matches(lines[next].Text)) return "";
        return "nothing like it was logged";
    });
}

void AllowErrorStep(Tour& tour, Words words) { tour.AllowError(Anywhere(words)); }

void FileStep(Tour& tour, Words words)
{
    const TextPattern pattern = Anywhere(words.subspan(1));
    tour.Await([&]() -> std::string {
        std::ifstream file(tour.DataFolder() / words[0]);
        if (!file) return "the data folder has no " + words[0];
        for (std::string line; std::getline(file, line);)
            if (pattern.Matches(line)) return "";
        return words[0] + " has no such line";
    });
}

void PictureStep(Tour& tour, Words words)
{
    tour.Settle();
    tour.TakePicture(words[0]);
}

void SnapshotStep(Tour& tour, Words words) { tour.SavePicture(words[0]); }

void FilmStep(Tour& tour, Words words)
{
    const int every = words.size() > 1 ? std::max(1, CommandLine::WholeNumber(words[1])) : 2;
    tour.Filming = Tour::Film{words[0], every};
}

void CutStep(Tour& tour, Words) { tour.Filming.reset(); }

void LookStep(Tour& tour, Words)
{
    tour.Settle();
    tour.Print(tour.Look().Outline());
}
}  // namespace

std::span<const TourStep> ExpectSteps()
{
    static constexpr TourStep Steps[] = {
        {"wait NAME [SECONDS]", WaitStep},
        {"gone NAME [SECONDS]", GoneStep},
        {"absent NAME [SECONDS]", AbsentStep},
        {"blocked NAME", BlockedStep},
        {"count NAME NUMBER", CountStep},
        {"expect NAME TEXT...", ExpectStep},
        {"text TEXT...", TextStep},
        {"switch NAME on|off", SwitchStep},
        {"mark", MarkStep},
        {"wallet AMOUNT...", WalletStep},
        {"logged TEXT...", LoggedStep},
        {"allow-error TEXT...", AllowErrorStep},
        {"file FILE TEXT...", FileStep},
        {"picture NAME", PictureStep},
        {"snapshot NAME", SnapshotStep},
        {"film NAME [FRAMES]", FilmStep},
        {"cut", CutStep},
        {"look", LookStep},
    };
    return Steps;
}

#include "App/Career/PlayCareer.h"
#include "App/Career/Career.h"
#include "App/CommandLine.h"
#include <algorithm>
#include <iostream>

void AddCareerOptions(CommandLine& options, CareerSettings& settings)
{
    options.Add("--career", "N", "a new player plays by touch until so many levels are won", [&](auto& text) {
        settings.Wins = CommandLine::WholeNumber(text);
        if (settings.Wins < 1) throw std::invalid_argument("a career has at least one level");
    });
    options.Add(
        "--flaky-network", "", "comes and goes during that career", [&](auto&) { settings.HasFlakyNetwork = true; });
    options.Add("--buys-nothing", "", "no money and no boosters for coins in that career",
        [&](auto&) { settings.BuysNothing = true; });
    options.Add("--with-pictures", "", "that career makes pictures as for a window, so that its memory counts them",
        [&](auto&) { settings.MakesPictures = true; });
}

static void ReadCareerOptions(CareerSettings& settings, const std::vector<std::string>& words)
{
    CommandLine options;
    AddCareerOptions(options, settings);
    options.Add("--headless", "", "", [](auto&) {});
    options.Add("--seed", "S", "", [&](auto& text) { settings.Seed = CommandLine::WholeNumber(text); });
    options.Add("--language", "fa|en", "", [&](auto& text) { settings.Language = text; });
    options.Add("--data", "FOLDER", "", [&](auto& text) { settings.Data = text; });
    auto& passedOn = settings.GameOptions;
    options.Add("--server", "HOST:PORT", "", [&](auto& text) { passedOn.insert(passedOn.end(), {"--server", text}); });
    options.Add("--online-build", "", "", [&](auto&) { passedOn.push_back("--online-build"); });
    try
    {
        options.Read(words);
    }
    catch (const std::invalid_argument&)
    {
        throw std::invalid_argument(
            "--career goes with its own options, --seed, --language, --data, --server and --online-build only");
    }
}

int PlayCareer(CareerSettings settings, const std::vector<std::string>& words)
{
    ReadCareerOptions(settings, words);
    Tour tour({.File = "career", .Language = settings.Language});
    if (settings.Data.empty()) settings.Data = tour.DataFolder();
    else if (exists(settings.Data / "preferences.json") && !exists(settings.Data / "career.json"))
        throw std::invalid_argument("that folder holds a player's progress, and a career would play on with it");
    Career career(tour, settings);
    const TourResult result = tour.Run([&] { career.Play(); });
    const auto errors = std::ranges::count(tour.Logged(), LogLevel::Error, &LogLine::Level);
    if (result.HasPassed) std::cerr << career.Memory() << "\n";
    std::cout << result.Report << career.Summary() << " errors=" << errors << std::endl;
    return result.HasPassed && errors == 0 ? 0 : 1;
}

#include "App/Career/PlayCareer.h"
#include "App/Career/Career.h"
#include "App/CommandLine.h"
#include <algorithm>
#include <iostream>

void AddCareerOptions(CommandLine& options, CareerSettings& settings)
{
    options.Add("--career", "N", "a new player plays by touch until so many levels are won", [&](auto& text) {
        settings.Wins = int(CommandLine::Number(text));
        if (settings.Wins < 1) throw std::invalid_argument("a career has at least one level");
    });
    options.Add(
        "--flaky-network", "", "comes and goes during that career", [&](auto&) { settings.HasFlakyNetwork = true; });
}

static void ReadCareerOptions(CareerSettings& settings, const std::vector<std::string>& words)
{
    CommandLine options;
    AddCareerOptions(options, settings);
    options.Add("--headless", "", "", [](auto&) {});
    options.Add("--seed", "S", "", [&](auto& text) { settings.Seed = int(CommandLine::Number(text)); });
    options.Add("--language", "fa|en", "", [&](auto& text) { settings.Language = text; });
    try
    {
        options.Read(words);
    }
    catch (const std::invalid_argument&)
    {
        throw std::invalid_argument("--career goes with --seed, --language and --flaky-network only");
    }
}

int PlayCareer(CareerSettings settings, const std::vector<std::string>& words)
{
    ReadCareerOptions(settings, words);
    Tour tour({.File = "career", .Language = settings.Language});
    Career career(tour, settings);
    const TourResult result = tour.Run([&] { career.Play(); });
    const auto errors = std::ranges::count(tour.Logged(), LogLevel::Error, &LogLine::Level);
    std::cout << result.Report << career.Summary() << " errors=" << errors << std::endl;
    return result.HasPassed && errors == 0 ? 0 : 1;
}

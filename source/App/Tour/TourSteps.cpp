/*
 * Finds the step that a line names by going through the tables in turn, and checks its word count
 * against the usage text, so a step runs only with a fitting number of words.
 */
#include "App/Tour/TourSteps.h"
#include <algorithm>

static void CheckWordCount(const TourStep& step, size_t given)
{
    // "drag FROM TO [SECONDS]" has three spaces and one bracket, so two or three words fit.
    const auto all = size_t(std::ranges::count(step.Usage, ' '));
    const auto optional = size_t(std::ranges::count(step.Usage, '['));
    if (given < all - optional || (given > all && step.Usage.find("...") == step.Usage.npos))
        throw std::runtime_error("this step is written as: " + std::string(step.Usage));
}

const TourStep& FindTourStep(Words line)
{
    std::vector<std::string> known;
    for (auto table :
        {FingerSteps(), ExpectSteps(), LevelSteps(), HomeSteps(), MiniGameSteps(), NetworkSteps(), ProgramSteps()})
        for (const TourStep& step : table)
        {
            if (known.emplace_back(step.Usage.substr(0, step.Usage.find(' '))) != line[0]) continue;
            CheckWordCount(step, line.size() - 1);
            return step;
        }
    throw std::runtime_error("there is no such step; there are " + Joined(known, ", "));
}

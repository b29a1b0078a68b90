#pragma once
#include "App/Tour/TourFile.h"

class Tour;

// One kind of line of a tour. A new one is a function and a row in one of the tables below, and a row in
// tests/tours/README.md.
struct TourStep
{
    // "drag FROM TO [SECONDS]": its name, and what follows. Words in brackets may be left out; "..." allows more.
    std::string_view Usage;
    void (*Run)(Tour& tour, Words words);  // the words after the name; fails by throwing
};

std::span<const TourStep> FingerSteps();
std::span<const TourStep> ExpectSteps();
std::span<const TourStep> LevelSteps();
std::span<const TourStep> NetworkSteps();
std::span<const TourStep> HomeSteps();
std::span<const TourStep> MiniGameSteps();
std::span<const TourStep> ProgramSteps();

const TourStep& FindTourStep(Words line);  // throws for an unknown name and for too few or too many words

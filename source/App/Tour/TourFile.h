#pragma once
#include <filesystem>
#include <span>
#include <string>
#include <vector>

inline const std::filesystem::path ToursFolder = "tests/tours";

using Words = std::span<const std::string>;

// One step of a tour, as it was written.
struct TourLine
{
    std::string Place;  // "tests/tours/level.txt:12"
    std::string Text;
    std::vector<std::string> Words;
};

// The steps of a file, with those of the files that it includes in their places. Throws with file and line.
std::vector<TourLine> ReadTourFile(const std::filesystem::path& file);

std::string Joined(Words words, std::string_view between = " ");

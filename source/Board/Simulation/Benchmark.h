#pragma once
#include "Board/Pieces/BoardAssets.h"
#include <functional>

namespace Core
{
struct Measure
{
    std::string Name;
    double Value;
};

// What playing costs on this machine: a 9 x 9 board of five colours whose goals are never reached. Allocations counts
// those of the calling thread so far.
std::vector<Measure> RunBenchmark(const BoardAssets& assets, const std::function<size_t()>& allocations);
}  // namespace Core

#pragma once
#include <iosfwd>

class Assets;

namespace Server
{
// Loads a server of its own over loopback for some seconds and prints "name: value" lines.
void RunBenchmark(const Assets& assets, std::ostream& out);
}  // namespace Server

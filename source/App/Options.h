#pragma once
#include "App/Launch.h"

class CommandLine;

// Every option of ./play, which tours take too. They write into the launch.
void AddOptions(CommandLine& options, Launch& launch);

// Both throw std::invalid_argument.
Vector2 ReadScreenSize(const std::string& text);  // "720x1280"
UtcTime ReadDate(const std::string& text);        // "2024-05-01" or "2024-05-01T18:30"; UTC unless it names an offset

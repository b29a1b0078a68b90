#pragma once
#include "Engine/Base/Vector.h"
#include <filesystem>
#include <string>
#include <vector>

class Scope;

// Touches at given times, one a line: seconds, what happens, and where, in pixels from the upper left corner.
//
//     0.5 tap 360 1140
//     1.0 drag 200 500 280 500
//     2.0 down 100 900      2.2 move 100 600      2.4 up          (each on a line of its own)
//     3.0 back
//     3.5 type Roya
//
// Empty lines and those that begin with # are skipped.
class Script
{
public:
    Script(const std::filesystem::path& file, Vector2 screen);  // throws with the line that cannot be read
    void Play(double until, Scope& project);                    // everything up to this time that has not been played
    double End() const { return _steps.empty() ? 0 : _steps.back().At; }

private:
    struct Step
    {
        double At;
        std::string What;
        float X, Y;
        std::string Text;
    };
    void Read(const std::string& line);
    std::vector<Step> _steps;
    Vector2 _screen;  // whose pixels the lines name; a window may be smaller
    size_t _next = 0;
};

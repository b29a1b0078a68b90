/*
 * Reads touches from a text file and replays them through Pointer and Keyboard. Read breaks a tap
 * or drag into plain down, move and up steps, the constructor sorts all steps by time, and Play
 * performs those that are due. Play only moves forward, so each step happens once.
 */
#include "App/Script.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Keyboard.h"
#include "Engine/Interface/Pointer.h"
#include <fstream>
#include <sstream>

namespace
{
constexpr double DragTime = 0.15;  // seconds
constexpr int DragSteps = 5;
}  // namespace

Script::Script(const std::filesystem::path& file, Vector2 screen) : _screen(screen)
{
    std::ifstream in(file);
    if (!in) throw std::runtime_error("cannot read " + file.string());
    int number = 0;
    try
    {
        // Counted before the line is fetched, so an error names the line being read, beginning
        // with 1.
        for (std::string line; ++number, std::getline(in, line);) Read(line);
    }
    catch (const std::exception& error)
    {
        throw std::runtime_error(file.string() + ", line " + std::to_string(number) + ": " + error.what());
    }
    // Needed because a drag's steps can reach past the time of the next line. Stable, so that
    // steps of the same moment keep the order of the file.
    std::stable_sort(_steps.begin(), _steps.end(), [](const Step& a, const Step& b) { return a.At < b.At; });
}

void Script::Read(const std::string& line)
{
    std::istringstream in(line);
    // Times are written with a point, whatever the system's locale.
    in.imbue(std::locale::classic());
    std::string what;
    if (!(in >> std::ws) || in.peek() == '#' || in.eof()) return;
    double at = 0;
    if (!(in >> at >> what)) throw std::runtime_error("a time and what happens are needed");
    auto place = [&] {
        Vector2 read;
        if (!(in >> read.X >> read.Y)) throw std::runtime_error(what + " needs a place");
        return read;
    };
    auto add = [&](double when, const std::string& kind, Vector2 where = {}) {
        _steps.push_back({when, kind, where.X, where.Y, {}});
    };
    if (what == "tap")
    {
        Vector2 where = place();
        add(at, "down", where);
        add(at + 0.05, "up");
    }
    else if (what == "down" || what == "move") add(at, what, place());
    else if (what == "drag")
    {
        // "1.0 drag 200 500 280 500" presses at 1.0, moves to x 216 at 1.03 and so on to 280 at
        // 1.15, and lets go at 1.17.
        Vector2 from = place(), to = place();
        add(at, "down", from);
        for (int i = 1; i <= DragSteps; ++i)
            add(at + DragTime * i / DragSteps, "move", Lerp(from, to, float(i) / DragSteps));
        add(at + DragTime + 0.02, "up");
    }
    else if (what == "up" || what == "back") add(at, what);
    else if (what == "type")
    {
        std::string text;
        // Takes the rest of the line, so the text may contain spaces.
        std::getline(in >> std::ws, text);
        _steps.push_back({at, what, 0, 0, text});
    }
    else throw std::runtime_error("nobody knows how to " + what);
}

void Script::Play(double until, Scope& project)
{
    auto& pointer = project.Get<Pointer>();
    const Vector2 size = project.Get<Screen>().Size(), scale{size.X / _screen.X, size.Y / _screen.Y};
    for (; _next < _steps.size() && _steps[_next].At <= until; ++_next)
    {
        const Step& step = _steps[_next];
        // Lines count y from the top, the pointer from the bottom. For a 720x1280 script on a
        // 360x640 screen, 360 1140 becomes 180 and (1280 - 1140) * 0.5 = 70.
        const Vector2 pixel{step.X * scale.X, (_screen.Y - step.Y) * scale.Y};
        if (step.What == "down") pointer.Press(pixel);
        else if (step.What == "move") pointer.MoveTo(pixel);
        else if (step.What == "up") pointer.Release();
        else if (step.What == "back") pointer.PressBack();
        else project.Get<Keyboard>().Type(step.Text);
    }
}

/*
 * Turns one line of a script into a request and back again. Parsing picks the kind by the first
 * word, reads the arguments that kind needs and then insists that the line is used up. Writing
 * yields the same words in the same order, so that its text can be parsed again.
 */
#include "Board/Simulation/Command.h"
#include <sstream>
#include <stdexcept>

namespace Core
{
Command Command::Parse(const std::string& line)
{
    std::istringstream words(line);
    std::string name, power;
    words >> name;
    Command command;
    bool isComplete = true;
    // What stays untouched here because Swap is the enumerator with value zero, which Kind{}
    // gives.
    if (name == "swap") isComplete = bool(words >> command.From.X >> command.From.Y >> command.To.X >> command.To.Y);
    else if (name == "tap")
    {
        command.What = Kind::Tap;
        isComplete = bool(words >> command.From.X >> command.From.Y);
    }
    else if (name == "power")
    {
        command.What = Kind::Power;
        isComplete = bool(words >> power >> command.From.X >> command.From.Y);
        auto known = ValueOf<PowerUpType>(power);
        // A line with missing places skips this and is reported as incomplete below, even if its
        // power-up is unknown too.
        if (isComplete && !known) throw std::invalid_argument("there is no power-up " + power);
        if (known) command.PowerUp = *known;
    }
    else if (name == "moves") command.What = Kind::Moves;
    else if (name == "consume") command.What = Kind::Consume;
    else if (name == "end") command.What = Kind::End;
    else throw std::invalid_argument("there is no command " + name);

    // The second read runs only after a complete command and succeeds if a word is left over: "tap
    // 2 2 5" is rejected for its 5.
    if (!isComplete || words >> power) throw std::invalid_argument("this is no complete command: " + line);
    return command;
}

std::string Command::ToString() const
{
    auto place = [](Vector2Int at) { return " " + std::to_string(at.X) + " " + std::to_string(at.Y); };
    switch (What)
    {
    case Kind::Swap: return "swap" + place(From) + place(To);
    case Kind::Tap: return "tap" + place(From);
    case Kind::Power: return "power " + NameOf(PowerUp) + place(From);
    case Kind::Moves: return "moves";
    case Kind::Consume: return "consume";
    case Kind::End: return "end";
    }
    return {};
}
}  // namespace Core

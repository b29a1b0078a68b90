#pragma once
#include <functional>
#include <string>
#include <vector>

// Options of the form --name or --name VALUE, for the game and the tools.
class CommandLine
{
public:
    // The value names what follows the option in the help; empty: nothing follows. A FILE or FOLDER is taken as PathOf.
    void Add(std::string name, std::string value, std::string help, std::function<void(const std::string&)> take);
    void TakeOtherWords(std::function<void(const std::string&)> take) { _takeOther = std::move(take); }  // no options
    void Read(const std::vector<std::string>& words) const;  // throws std::invalid_argument
    std::string Help() const;

    // The programs run from the project's folder, but what their user names counts from where the user stands.
    static std::string PathOf(const std::string& text);

    // Both throw std::invalid_argument.
    static double Number(const std::string& text);
    static int WholeNumber(const std::string& text);

private:
    struct Option
    {
        std::string Name, Value, Help;
        std::function<void(const std::string&)> Take;
    };
    std::vector<Option> _options;
    std::function<void(const std::string&)> _takeOther;
};

#include "Engine/Base/CommandLine.h"
#include "Engine/Base/ParseNumber.h"
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

void CommandLine::Add(
    std::string name, std::string value, std::string help, std::function<void(const std::string&)> take)
{
    _options.push_back({std::move(name), std::move(value), std::move(help), std::move(take)});
}

void CommandLine::Read(const std::vector<std::string>& words) const
{
    for (size_t i = 0; i < words.size(); ++i)
    {
        if (_takeOther && !words[i].starts_with('-'))
        {
            _takeOther(words[i]);
            continue;
        }
        const Option* option = nullptr;
        for (const Option& one : _options)
            if (one.Name == words[i]) option = &one;
        if (!option) throw std::invalid_argument("unknown option " + words[i]);
        if (!option->Value.empty() && i + 1 == words.size())
            throw std::invalid_argument(option->Name + " needs " + option->Value);
        const std::string value = option->Value.empty() ? "" : words[++i];
        option->Take(option->Value == "FILE" || option->Value == "FOLDER" ? PathOf(value) : value);
    }
}

std::string CommandLine::Help() const
{
    std::string help;
    for (const Option& option : _options)
    {
        std::string left = "  " + option.Name + (option.Value.empty() ? "" : " " + option.Value);
        left.resize(std::max<size_t>(left.size() + 2, 24), ' ');
        help += left + option.Help + "\n";
    }
    return help;
}

std::string CommandLine::PathOf(const std::string& text)
{
    const char* calledFrom = std::getenv("CALLED_FROM");  // setup/run says it
    if (!calledFrom || text.empty() || text == "-") return text;
    return std::filesystem::path(calledFrom) / text;
}

double CommandLine::Number(const std::string& text)
{
    const auto number = ParseNumber<double>(text);
    if (!number || !std::isfinite(*number)) throw std::invalid_argument(text + " is no number");
    return *number;
}

int CommandLine::WholeNumber(const std::string& text)
{
    const double number = Number(text);
    if (number != std::floor(number) || number < INT32_MIN || number > INT32_MAX)
        throw std::invalid_argument(text + " is no whole number");
    return int(number);
}

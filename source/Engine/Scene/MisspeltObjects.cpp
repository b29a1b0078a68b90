#include "Engine/Scene/MisspeltObjects.h"
#include <cctype>

// One letter is missing, wrong or exchanged with the next. Numbers tell objects apart on purpose.
static bool IsOneSlip(std::string_view shorter, std::string_view longer)
{
    constexpr size_t ShortestName = 4;
    if (shorter.size() > longer.size()) std::swap(shorter, longer);
    if (longer.size() < ShortestName || longer.size() > shorter.size() + 1 || shorter == longer) return false;
    while (!shorter.empty() && shorter[0] == longer[0]) shorter.remove_prefix(1), longer.remove_prefix(1);
    if (std::isdigit(longer[0])) return false;
    if (shorter.size() < longer.size()) return shorter == longer.substr(1);
    const bool isExchanged = shorter.size() > 1 && shorter[0] == longer[1] && shorter[1] == longer[0];
    return isExchanged ? shorter.substr(2) == longer.substr(2) : shorter.substr(1) == longer.substr(1);
}

static const Json* ChildNamed(const Json& object, const std::string& name)
{
    for (const Json& child : object["children"].Items())
        if (child["name"].AsText() == name) return &child;
    return nullptr;
}

void RefuseMisspeltObjects(const Json& base, const Json& over, const std::string& file)
{
    for (const Json& child : over["children"].Items())
    {
        const std::string& name = child["name"].AsText();
        if (!child["base"].AsText().empty()) continue;
        if (const Json* inherited = ChildNamed(base, name)) RefuseMisspeltObjects(*inherited, child, file);
        else
            for (const Json& other : base["children"].Items())
                if (const std::string& meant = other["name"].AsText();
                    IsOneSlip(name, meant) && !ChildNamed(over, meant))
                    throw BadData(file + " " + name + ": its base has no object of this name, but " + meant);
    }
}

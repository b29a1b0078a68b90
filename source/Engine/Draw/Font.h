#pragma once
#include <memory>
#include <string>

// A typeface with those that stand in for the characters it lacks. Addresses are weights: "Black", "Bold", "Medium".
class Font
{
public:
    virtual ~Font() = default;
    std::string Address;
    float Ascent = 0.9f, Descent = 0.3f;                        // for size 1; together the height of a line
};
using FontRef = std::shared_ptr<const Font>;

#pragma once
#include <set>
#include <string>
#include <string_view>

class Assets;

// Masks the listed words in what the player writes. A service of the menu.
class SwearController
{
public:
    explicit SwearController(const Assets& assets);    // with the game's list
    explicit SwearController(std::string_view words);  // one a line

    // Only whole words count, exactly as they are listed. Each word of the answer is followed by one space.
    std::string ValidateInput(std::string_view sentence) const;

private:
    std::set<std::string, std::less<>> _swearWords;
};

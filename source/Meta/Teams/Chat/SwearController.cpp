#include "Meta/Teams/Chat/SwearController.h"

#include "Engine/Base/Trim.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Files.h"
#include <vector>

namespace
{
std::vector<std::string_view> SplitAt(char separator, std::string_view text)
{
    std::vector<std::string_view> pieces;
    for (size_t begin = 0; begin <= text.size();)
    {
        const size_t end = std::min(text.find(separator, begin), text.size());
        pieces.push_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return pieces;
}

std::string ReadSwearWords(const Assets& assets)
{
    const Bytes file = assets.Read("teams/chat/SwearWords", ".txt");
    return {file.begin(), file.end()};
}
}  // namespace

SwearController::SwearController(const Assets& assets) : SwearController(ReadSwearWords(assets)) {}

SwearController::SwearController(std::string_view words)
{
    for (std::string_view line : SplitAt('\n', words)) _swearWords.emplace(Trimmed(line));
}

std::string SwearController::ValidateInput(std::string_view sentence) const
{
    std::string masked;
    for (std::string_view word : SplitAt(' ', sentence))
        if (!Trimmed(word).empty()) masked.append(_swearWords.contains(word) ? "***" : word).append(" ");
    return masked;
}

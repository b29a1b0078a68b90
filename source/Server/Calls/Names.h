#pragma once
#include <string>
#include <string_view>

namespace Server
{
// A name or a description as other players shall see it: one line with single spaces between its words, without control
// characters and without those that reverse the direction of the text around it. Persian's half space stays.
std::string CleanName(std::string_view text);
}  // namespace Server

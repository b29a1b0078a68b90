#pragma once
#include <string>
#include <string_view>

// A name or a description as other players shall see it: one line with single spaces between its words, without control
// characters and without those that reverse the direction of the text around it. Persian's half space stays, but not
// alone: a name that nobody could see is empty.
std::string CleanName(std::string_view text);

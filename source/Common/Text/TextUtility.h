#pragma once
#include <string>
#include <string_view>

// What players type into the chat.
namespace TextUtility
{
std::string GetValidString(std::string_view input);  // without what a message may not hold
bool IsAlphaNumeric(std::string_view str);           // holds a Latin letter, a digit or one of the allowed signs
}  // namespace TextUtility

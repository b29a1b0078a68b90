#pragma once
#include <string>
#include <string_view>

// What other players have written, cut to what a row can show. Bytes that are no text become replacement characters.
namespace PlayerText
{
std::string Name(std::string_view text);  // on one line
std::string Message(std::string_view text);
}  // namespace PlayerText

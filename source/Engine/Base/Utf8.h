#pragma once
#include <string>
#include <string_view>

// How many bytes the character at this place has; 0 when they are no character.
size_t Utf8Length(std::string_view text, size_t at);

// The text with a mark (U+FFFD) for each sequence of bytes that is no character.
std::string CleanUtf8(std::string text);

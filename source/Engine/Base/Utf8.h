#pragma once
#include <string>
#include <string_view>

// How many bytes the character at this place has; 0 when they are no character.
size_t Utf8Length(std::string_view text, size_t at);

// The character at this place, which moves on behind it. Bytes that are no character are read as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& at);

// The text with U+FFFD for each sequence of bytes that is no character.
std::string CleanUtf8(std::string text);

std::u32string FromUtf8(std::string_view text);
std::string ToUtf8(std::u32string_view text);

#pragma once
#include <optional>
#include <string>
#include <string_view>

std::string ToHex(std::string_view bytes);                  // two lower-case digits a byte
std::optional<std::string> FromHex(std::string_view text);  // none when it is anything else

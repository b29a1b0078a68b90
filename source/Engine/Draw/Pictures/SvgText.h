#pragma once
#include <array>
#include <filesystem>
#include <string>
#include <string_view>

std::string SvgAttribute(std::string_view tag, std::string name);              // empty when the tag has none
std::array<float, 4> SvgNumbers(std::string_view tag, const char* attribute);  // 0 for those that are missing

// The text of a drawing, with the drawings in place that it names by <image href="..." x="" y="" width="">: what
// several pictures share is drawn once. data-colours="#from #to #from #to" gives it other colours.
std::string ReadSvg(const std::filesystem::path& file);

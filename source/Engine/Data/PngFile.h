#pragma once
#include <cstddef>
#include <span>
#include <string>
#include <string_view>

// What the bytes of a pixel are, by the number that PNG gives it.
enum class PngPixels : char { Rgb = 2, OfPalette = 3, Rgba = 6 };

// The content of a PNG file. Before each row's pixels stands the number of its filter. A palette holds three bytes a
// colour.
std::string PngFile(
    int width, int height, PngPixels pixels, std::span<const std::byte> rows, std::string_view palette = {});

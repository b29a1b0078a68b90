#pragma once
#include "Engine/Draw/Pictures/Bitmap.h"

// A bitmap that is put aside: like pixels in a row are kept once. Expanding it costs about as much as copying it.
class RunLengthBitmap
{
public:
    explicit RunLengthBitmap(const Bitmap& bitmap);
    Bitmap Expanded() const;
    size_t Bytes() const { return _words.size() * sizeof(uint32_t); }

private:
    int _width, _height;
    std::vector<uint32_t> _words;  // again and again: a count, so many pixels, and how often the last of them repeats
};

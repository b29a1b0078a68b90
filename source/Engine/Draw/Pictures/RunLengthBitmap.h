#pragma once
#include "Engine/Draw/Pictures/Bitmap.h"

// A bitmap that is put aside: like pixels in a row are kept once. Copying it costs about as much as before.
class RunLengthBitmap
{
public:
    explicit RunLengthBitmap(const Bitmap& bitmap);
    Bitmap Expanded() const;
    void CopyTo(Bitmap& to, int x, int y) const;  // with its upper left pixel there
    const int Width, Height;
    size_t Bytes() const { return _words.size() * sizeof(uint32_t); }

private:
    std::vector<uint32_t> _words;  // again and again: a count, so many pixels, and how often the last of them repeats
};

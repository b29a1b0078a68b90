#pragma once
#include "Engine/Draw/Pictures/Bitmap.h"

// A bitmap that is put aside: of every pixel only its difference from the one before is kept, in as few bytes as it
// needs. Most pictures take a tenth of their pixels so, and are soon expanded.
class CompactBitmap
{
public:
    explicit CompactBitmap(const Bitmap& bitmap);
    Bitmap Expanded() const;
    void ExpandInto(Bitmap& bitmap) const;        // whose memory is used again when it is large enough
    void CopyTo(Bitmap& to, int x, int y) const;  // with its upper left pixel there
    int Width, Height;
    size_t Bytes() const { return _bytes.size(); }

private:
    std::vector<uint8_t> _bytes;
};

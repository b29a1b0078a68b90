#include "Engine/Draw/Pictures/RunLengthBitmap.h"
#include <algorithm>

RunLengthBitmap::RunLengthBitmap(const Bitmap& bitmap) : _width(bitmap.Width), _height(bitmap.Height)
{
    constexpr int ShortestRun = 8;  // shorter ones save little and slow the expanding
    const auto end = bitmap.Pixels.end();
    for (auto from = bitmap.Pixels.begin(); from != end;)
    {
        auto last = from, next = from;  // a run: its first pixel, and the one after it
        while (next != end && next - last < ShortestRun)
        {
            last = next;
            next = std::find_if(last, end, [last](uint32_t pixel) { return pixel != *last; });
        }
        _words.push_back(uint32_t(last + 1 - from));
        _words.insert(_words.end(), from, last + 1);
        _words.push_back(uint32_t(next - last - 1));
        from = next;
    }
    _words.shrink_to_fit();
}

Bitmap RunLengthBitmap::Expanded() const
{
    Bitmap bitmap(_width, _height);
    uint32_t* to = bitmap.Pixels.data();
    for (auto word = _words.begin(); word != _words.end();)
    {
        const uint32_t count = *word++;
        to = std::copy_n(word, count, to);
        word += count;
        const uint32_t repeated = to[-1];
        to = std::fill_n(to, *word++, repeated);
    }
    return bitmap;
}

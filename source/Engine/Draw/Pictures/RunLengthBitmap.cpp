#include "Engine/Draw/Pictures/RunLengthBitmap.h"
#include <algorithm>

RunLengthBitmap::RunLengthBitmap(const Bitmap& bitmap) : Width(bitmap.Width), Height(bitmap.Height)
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
    Bitmap bitmap(Width, Height);
    CopyTo(bitmap, 0, 0);
    return bitmap;
}

void RunLengthBitmap::CopyTo(Bitmap& to, int x, int y) const
{
    // Writes so many pixels, row by row: the next ones of a source, or its first again and again.
    int column = 0;
    const auto write = [&](const uint32_t* from, uint32_t count, bool repeats) {
        while (count > 0)
        {
            const auto part = std::min(count, uint32_t(Width - column));
            uint32_t* at = to.Row(y) + x + column;
            if (repeats) std::fill_n(at, part, *from);
            else std::copy_n(from, part, at), from += part;
            count -= part, column += int(part);
            if (column == Width) column = 0, ++y;
        }
    };
    for (const uint32_t *word = _words.data(), *end = word + _words.size(); word != end;)
    {
        const uint32_t count = *word++;
        write(word, count, false);
        word += count;
        write(word - 1, *word, true);
        ++word;
    }
}

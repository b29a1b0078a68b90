#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Draw/Pictures/Atlas.h"
#include <memory>
#include <string>
#include <unordered_map>

struct FontFile
{
    std::string Name;  // with a * for the weight
    float Scale = 1;   // makes its letters as large as those of the others
};

// A typeface. Addresses are the weights of that of texts, "Black", "Bold" and "Medium", and "Display", for titles and
// numbers. Measures are for size 1.
class Font
{
public:
    ~Font();
    std::string Address;

    // A line's height. Capitals and digits stand in its middle.
    static constexpr float Ascent = 1.0f, Descent = 0.29f;

    struct Glyph
    {
        bool Exists = false;
        float Advance = 0;
        Bounds Ink;  // around the pen's place
    };
    const Glyph& At(char32_t character) const;
    // Takes a letter that this font lacks from those for other scripts. False when none of them has it.
    bool Borrow(char32_t character) const;

    // A glyph or its outline in the atlas, made in about this size.
    struct Drawn
    {
        PatchRef Pixels;
        Vector2 Corner;  // upper left of the pixels from the pen, in texels
        float Size;      // of the font, in texels
    };
    const Drawn& Draw(char32_t character, float pixels, float outline) const;  // outline: for size 1

private:
    friend class Fonts;
    struct Face;
    Font(std::string address, std::vector<FontFile> files, std::shared_ptr<Atlas> atlas);
    Face& FaceOf(char32_t character) const;
    int SizeFor(float pixels) const;
    int ChooseSize(int wanted) const;
    bool IsAtRest(int size) const;
    void ForgetSizes() const;

    std::vector<FontFile> _files;                       // the own one, then those for other scripts
    mutable std::vector<std::unique_ptr<Face>> _faces;  // of those; the others are opened when a letter needs them
    mutable std::unordered_map<char32_t, Face*> _borrowed;
    std::shared_ptr<Atlas> _atlas;
    mutable std::unordered_map<char32_t, Glyph> _glyphs;
    mutable std::unordered_map<uint64_t, Drawn> _drawn;
    struct SizeUse
    {
        int Quarters;    // of a pixel
        uint64_t Asked;  // the last frame
        int Frames = 0;  // in a row, of one that passes
    };
    mutable std::vector<SizeUse> _sizes, _passing;
    mutable uint64_t _newestSize = 0;  // the frame that added it
    struct Choice
    {
        uint64_t Frame;
        int Wanted, Taken;
    };
    mutable Choice _last{};  // a text asks for the same size with every letter
};
using FontRef = std::shared_ptr<const Font>;

#include "Engine/Draw/Font.h"
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <algorithm>
#include <stdexcept>
#include <utility>

namespace
{
struct Library
{
    Library()
    {
        if (FT_Init_FreeType(&Of)) throw std::runtime_error("cannot start drawing letters");
    }
    ~Library() { FT_Done_FreeType(Of); }
    FT_Library Of = nullptr;
};
constexpr int LargestSize = 4 * 220;  // beyond it letters are stretched; quarters of a pixel

// A letter of one size and outline, both in quarters of a pixel.
uint64_t KeyOf(char32_t character, int size, int outline)
{
    return uint64_t(character) | uint64_t(size) << 21 | uint64_t(outline) << 40;
}
int SizeIn(uint64_t key) { return int(key >> 21 & 0x7ffff); }
}  // namespace

struct Font::Face
{
    explicit Face(const FontFile& file) : Scale(file.Scale)
    {
        static const std::shared_ptr<Library> shared = std::make_shared<Library>();
        From = shared;
        if (FT_New_Face(From->Of, file.Name.c_str(), 0, &Of)) throw std::runtime_error("no font " + file.Name);
        FT_Stroker_New(From->Of, &Stroker);
    }
    ~Face()
    {
        FT_Stroker_Done(Stroker);
        FT_Done_Face(Of);
    }
    std::shared_ptr<Library> From;
    FT_Face Of = nullptr;
    FT_Stroker Stroker = nullptr;
    int Size = 0;
    float Scale;
};

Font::Font(std::string address, std::vector<FontFile> files, std::shared_ptr<Atlas> atlas)
    : Address(std::move(address)), _files(std::move(files)), _atlas(std::move(atlas))
{
    _faces.push_back(std::make_unique<Face>(_files.front()));
}
Font::~Font() = default;

const Font::Glyph& Font::At(char32_t character) const
{
    auto [found, isNew] = _glyphs.try_emplace(character);
    Glyph& glyph = found->second;
    if (!isNew) return glyph;
    const Face& from = FaceOf(character);
    FT_Face face = from.Of;
    FT_UInt index = FT_Get_Char_Index(face, character);
    glyph.Exists = index != 0;
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE)) return glyph;
    const FT_Glyph_Metrics& of = face->glyph->metrics;
    float unit = from.Scale / float(face->units_per_EM);
    glyph.Advance = float(of.horiAdvance) * unit;
    glyph.Ink.Min = Vector2{float(of.horiBearingX), float(of.horiBearingY - of.height)} * unit;
    glyph.Ink.Max = Vector2{float(of.horiBearingX + of.width), float(of.horiBearingY)} * unit;
    return glyph;
}

bool Font::Borrow(char32_t character) const
{
    for (size_t i = 1; i < _files.size(); ++i)
    {
        if (i == _faces.size()) _faces.push_back(std::make_unique<Face>(_files[i]));
        if (!FT_Get_Char_Index(_faces[i]->Of, character)) continue;
        _borrowed[character] = _faces[i].get();
        _glyphs.erase(character);
        return true;
    }
    return false;
}

Font::Face& Font::FaceOf(char32_t character) const
{
    const auto found = _borrowed.find(character);
    return found == _borrowed.end() ? *_faces.front() : *found->second;
}

int Font::SizeFor(float pixels) const
{
    const int wanted = std::clamp(int(std::lround(pixels * 4)), 16, LargestSize);
    if (_last.Frame != _atlas->Frame() || _last.Wanted != wanted) _last = {_atlas->Frame(), wanted, ChooseSize(wanted)};
    return _last.Taken;
}

// Letters at rest get a size of their own, unless one at hand hardly differs. What only passes, while a text grows,
// takes the nearest. So does a text whose letters would be drawn in the same frame as those of another new size: all
// texts of a new screen come to rest at once, and the player would feel it.
int Font::ChooseSize(int wanted) const
{
    constexpr int Unseen = 32;  // a difference of one part in so many
    const auto distance = [wanted](const SizeUse& use) {
        const bool isUsable = use.Quarters * 3 > wanted * 2 && use.Quarters < wanted * 2;
        return isUsable ? std::abs(use.Quarters - wanted) : LargestSize;
    };
    const auto near = std::ranges::min_element(_sizes, {}, distance);
    const int difference = near == _sizes.end() ? LargestSize : distance(*near);
    const bool isGood = _atlas->IsExact ? difference == 0 : difference * Unseen <= wanted;
    const bool canWait = !_atlas->IsExact && difference < LargestSize;
    if (isGood || (canWait && (!IsAtRest(wanted) || _newestSize == _atlas->Frame())))
    {
        near->Asked = _atlas->Frame();
        return near->Quarters;
    }
    ForgetSizes();
    _sizes.push_back({wanted, _atlas->Frame()});
    _newestSize = _atlas->Frame();
    return wanted;
}

// Whether text of this size has stopped growing: the size has been asked for in some frames in a row.
bool Font::IsAtRest(int size) const
{
    constexpr int FramesAtRest = 4;
    const uint64_t frame = _atlas->Frame();
    std::erase_if(_passing, [frame](const SizeUse& use) { return use.Asked + 1 < frame; });
    auto found = std::ranges::find(_passing, size, &SizeUse::Quarters);
    if (found == _passing.end()) found = _passing.insert(found, {size, 0});
    if (std::exchange(found->Asked, frame) != frame) ++found->Frames;
    return found->Frames > FramesAtRest;
}

// Forgets the sizes that no text has had for minutes, and their letters.
void Font::ForgetSizes() const
{
    std::erase_if(_sizes, [&](const SizeUse& use) {
        if (!_atlas->IsForgotten(use.Asked)) return false;
        std::erase_if(_drawn, [&](const auto& letter) { return SizeIn(letter.first) == use.Quarters; });
        return true;
    });
}

const Font::Drawn& Font::Draw(char32_t character, float pixels, float outline) const
{
    int size = SizeFor(pixels), width = int(std::lround(outline * float(size)));
    Drawn& drawn = _drawn[KeyOf(character, size, width)];
    if (drawn.Pixels && drawn.Pixels->In)
    {
        drawn.Pixels->Used = _atlas->Frame();
        return drawn;
    }
    Face& from = FaceOf(character);
    FT_Face face = from.Of;
    if (std::exchange(from.Size, size) != size)
        FT_Set_Char_Size(face, 0, std::lround(float(size * 16) * from.Scale), 72, 72);
    FT_Glyph glyph = nullptr;
    if (FT_Load_Char(face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(face->glyph, &glyph))
        throw std::runtime_error("a letter cannot be drawn");
    if (width > 0)
    {
        FT_Stroker_Set(from.Stroker, width * 16, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, from.Stroker, false, true);
    }
    FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true);
    auto* shape = reinterpret_cast<FT_BitmapGlyph>(glyph);
    Bitmap bitmap(std::max(1, int(shape->bitmap.width)), std::max(1, int(shape->bitmap.rows)));
    for (int y = 0; y < int(shape->bitmap.rows); ++y)
        for (int x = 0; x < int(shape->bitmap.width); ++x)
            bitmap.Row(y)[x] = shape->bitmap.buffer[y * shape->bitmap.pitch + x] * 0x01010101u;
    drawn = {_atlas->Add(bitmap), {float(shape->left), float(shape->top)}, float(size) / 4};
    FT_Done_Glyph(glyph);
    return drawn;
}

#pragma once
#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Draw/Renderer.h"

enum class DrawMode : uint8_t { Simple, Sliced, Tiled };
enum class FillMode : uint8_t {
    None,
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,
    Around  // clockwise from the top
};
const NameTable& NamesOf(DrawMode);
const NameTable& NamesOf(FillMode);

struct PictureStyle
{
    DrawMode Mode = DrawMode::Simple;
    float BorderScale = 1;  // units of the object for one of the picture
    FillMode Fill = FillMode::None;
    float Filled = 1;   // from 0 to 1
    bool Rest = false;  // shows what is not filled instead
    bool FlipX = false, FlipY = false;
    bool Hollow = false;    // sliced without its middle
    bool Inverted = false;  // white where the picture is clear: a hole in a cover
    bool Additive = false;  // light on light
    bool MayGlow = false;   // as pieces do: its silhouette is made ahead too
    Vector2 Scroll;         // in pictures
    bool Endless = false;   // goes on to both edges of what is seen: in further tiles, or in copies that mirror it
};

// What a renderer draws with. It takes places of the object; tint, glow, opacity, masks and clipping are applied.
class Brush
{
public:
    Brush(DrawList& list, Atlas& atlas, const std::vector<Bounds>& masks) : _list(list), _atlas(atlas), _masks(masks) {}

    const Placement& Place() const { return _place; }
    void MoveBy(Vector2 distance) { _place.Place = _place(distance); }  // what is drawn next
    void PutAt(const Placement& place) { _place = place; }              // for renderers that draw many things
    void ClipTo(const Bounds& at) { _clip = _clip.Common(_place.Around(at)); }
    Colour Tint;  // the renderer's, with the opacity of its groups
    Colour Glow = Clear;
    bool Grey = false;

    void Show(const Picture& picture, const Bounds& at, const PictureStyle& style = {});
    Bounds Widened(const Bounds& at, float step) const;  // by whole steps, until nothing is seen beside it
    void Rectangle(const Bounds& at, const Colour& colour);
    void FilledRectangle(const Bounds& at, const PictureStyle& style);  // as much of it as the style fills
    // A band between pairs of edge points, soft at both sides.
    void Band(std::span<const Vector2> points, std::span<const float> widths, std::span<const Colour> colours);
    // The pixels of a patch, stretched over a part of the object, whose sides may be lifted. The colour is packed; see
    // Pack.
    void Stamp(const Patch& patch, const Bounds& at, uint32_t colour, float liftLeft = 0, float liftRight = 0);

    void Begin(const Placement& place, const Renderer& of, float opacity, const Bounds& clip);
    bool OnlyExpects = false;  // draws no pictures but tells them in which sizes they will be seen

private:
    struct Piece
    {
        Vector2 Min, Max, TexelMin, TexelMax;
    };
    void Tile(const Picture::Packed& packed, const Picture& picture, const Bounds& at, const PictureStyle& style);
    void Cut(const Picture::Packed& packed, const Picture& picture, const Bounds& at, const PictureStyle& style);
    static void Flip(Piece& piece, const Bounds& at, const PictureStyle& style);
    void Fill(const PageRef& page, std::span<const Corner> piece, const Bounds& at, const PictureStyle& style);
    void Put(const PageRef& page, std::span<const Corner> polygon);  // places of the object
    void EmitWhite(std::span<Corner> polygon);                       // from here on in pixels
    void Emit(const PageRef& page, std::span<const Corner> polygon);
    void EmitUnmasked(const PageRef& page, std::span<const Corner> polygon, size_t mask);

    DrawList& _list;
    Atlas& _atlas;
    const std::vector<Bounds>& _masks;  // in pixels
    Placement _place;
    Bounds _clip;
    bool _masked = false;
    std::vector<Piece> _pieces;
};

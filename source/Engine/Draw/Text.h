#pragma once
#include "Engine/Draw/Brush.h"
#include "Engine/Draw/Font.h"

enum class Alignment : uint8_t                                  // of the lines in the box
{
    TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight
};

// Glyphs by code point, one after another: the text arrives shaped.
class Text : public Renderer
{
public:
    std::string Value;
    FontRef Face;                                               // none: the first font
    float Size = 36, MinSize = 10, MaxSize = 72;                // in units, the height of the letters' body
    bool FitSize = false;                                       // as large as the box allows, between the two
    Alignment Align = Alignment::Centre;
    bool Wraps = true;
    float LineSpacing = 1;
    bool RightToLeft = false;                                   // the first character stands at the right
    bool Markup = false;                                        // <color=#rrggbb>, <size=…>, <sprite="Atlas" name="Name">
    int Revealed = -1;                                          // code points shown; −1 for all
    Colour Outline = Clear;
    float OutlineWidth = 0;                                     // in units, around the letters
    Vector2 Box;                                                // a rectangle of the interface sets it; 0: no limit
    Vector2 BoxPivot{0.5f, 0.5f};                               // where in the box its object stands

    static std::string Literal(std::string_view text);          // a player's name inside a text with markup
    Vector2 Measure() const;                                    // what the text takes, in units
    std::vector<size_t> LineStarts() const;                     // in bytes of Value

    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;
};

#pragma once
#include "Engine/Draw/Brush.h"
#include "Engine/Draw/Font.h"
#include <tuple>

class Fonts;

enum class Alignment : uint8_t  // of the lines in the box
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Centre,
    Right,
    BottomLeft,
    Bottom,
    BottomRight
};
const NameTable& NamesOf(Alignment);

// Glyphs by code point, one after another: the text arrives shaped.
class Text : public Renderer
{
public:
    // Stands, unseen, before and after words that keep reading from left to right in a text from right to left. The
    // first of them go to the upper line when they take more than one.
    static constexpr char32_t PhraseEdge = 0xfdd0;

    std::string Value;
    FontRef Face;                                 // none: "Bold"
    float Size = 36, MinSize = 10, MaxSize = 72;  // in units
    bool FitSize = false;                         // as large as the box allows, between the two
    bool Shrinks = false;   // instead: in its Size, or down to half of it where the box is too small
    bool Mirrored = false;  // left and right of the alignment change places; a rectangle of the interface sets it
    Alignment Align = Alignment::Centre;
    bool Wraps = true;
    float LineSpacing = 1;
    bool RightToLeft = false;  // the first character stands at the right
    bool Markup = false;       // <color=#rrggbb>, <size=…>, <sprite="Atlas" name="Name">
    float Revealed = -1;       // characters of the finished line that are seen, the latest still faint; −1 for all
    Colour Outline = Clear;
    float OutlineWidth = 0;        // in units, around the letters; thinner as they are fitted
    float Arch = 0;                // how far the ends of the box hang below its middle, in its heights
    Vector2 Box;                   // a rectangle of the interface sets it; 0: no limit
    Vector2 BoxPivot{0.5f, 0.5f};  // where in the box its object stands

    static constexpr float FaintCharacters = 2.5f;  // at the edge of what is revealed

    static std::string Literal(std::string_view text);  // a player's name inside a text with markup
    Vector2 Measure() const;                            // what the text takes, in units
    float ShareLeftOfLines() const;          // of the room that the lines leave: 0 when they stand at the left
    std::vector<size_t> LineStarts() const;  // in bytes of Value
    bool SplitsWords() const;                // one is wider than the box
    // For a caret: the middle of the gap that has so many characters behind it, and the reverse.
    Vector2 GapBefore(size_t behind) const;
    size_t CountBehind(Vector2 place) const;

    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;

private:
    struct Character  // one character, measured for font size 1
    {
        char32_t Code = 0;
        uint32_t Byte = 0;  // where it stands in Value
        float Scale = 1;    // by <size=…>
        bool HasTint = false;
        Colour Tint;
        PictureRef Figure;
        float Advance = 0;
        Vector2 Place;  // of the pen, in units
    };
    struct Phrase
    {
        size_t First, Last;  // signs
    };
    struct Line
    {
        size_t First, Last;   // signs
        float Width, Height;  // for font size 1; in usual lines
        Vector2 Start{};      // its upper corner on the side where it begins, in units
    };
    using Inputs = std::tuple<std::string, const Font*, float, float, float, float, bool, bool, bool, bool, Alignment,
        Vector2, Vector2, bool, bool, float>;

    const Font& Letters() const;
    float OutlineShare() const;                              // of the font's size
    void LayOut() const;                                     // when something has changed
    using Styles = std::vector<std::pair<char, Character>>;  // of the open tags, each with its first letter
    void Read() const;
    bool ReadTag(std::string_view tag, size_t at, Styles& styles) const;
    void Add(char32_t code, size_t byte, const Character& style) const;
    size_t JoinFigures(size_t first) const;
    void Break(float width) const;
    void TurnPhrases(size_t first, size_t last) const;
    Vector2 SizeOfLines() const;
    void Place() const;
    void EnlargeLoneZero() const;
    float LiftAt(float x) const;  // by the arch
    float ShareRevealed(size_t character) const;

    Service<Fonts> _fonts;
    mutable Inputs _laidOut;  // what the lines below were made of
    mutable std::vector<Character> _characters;
    mutable std::vector<Phrase> _phrases;
    mutable std::vector<Line> _lines;
    mutable bool _splitsWords = false;
    mutable float _size = 0;  // in which it is laid out
};

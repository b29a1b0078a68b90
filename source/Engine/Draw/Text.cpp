#include "Engine/Draw/Text.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Draw/Fonts.h"

namespace
{
constexpr char32_t PictureCode = 0xfffc;  // stands for a picture
constexpr char32_t FigureJoiner = 0x200d;
constexpr char32_t UnknownSign = 0x25ca;  // a lozenge, for what no font has
constexpr float FigureAdvance = 1.1f;
constexpr float LineHeight = Font::Ascent + Font::Descent;

bool IsMark(char32_t c)
{
    return (c >= 0x300 && c < 0x370) || (c >= 0x64b && c < 0x660) || c == 0x670 ||
           (c >= 0x6d6 && c < 0x6ee && c != 0x6dd && c != 0x6de && c != 0x6e5 && c != 0x6e6 && c != 0x6e9);
}
bool IsSkinTone(char32_t c) { return c >= 0x1f3fb && c <= 0x1f3ff; }
bool IsUnseen(char32_t c)  // joiners, directions, variants of figures
{
    return (c >= 0x200b && c <= 0x200f) || (c >= 0x202a && c <= 0x202e) || (c >= 0x2060 && c <= 0x2069) ||
           c == 0xfeff || (c >= 0xfe00 && c <= 0xfe0f) || c == 0x20e3 || (c >= 0xe0000 && c < 0xe0200) ||
           IsSkinTone(c) || c == '\r';
}
bool IsFlagLetter(char32_t c) { return c >= 0x1f1e6 && c <= 0x1f1ff; }
bool IsDigit(char32_t c) { return (c >= '0' && c <= '9') || (c >= 0x6f0 && c <= 0x6f9); }
bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }

uint32_t Faded(uint32_t packed, float share)  // its colour is multiplied by its opacity
{
    if (share >= 1) return packed;
    uint32_t faded = 0;
    for (int shift = 0; shift < 32; shift += 8) faded |= uint32_t(float(packed >> shift & 255) * share) << shift;
    return faded;
}

std::optional<float> NumberIn(std::string_view text)
{
    const auto number = ParseNumber<float>(text);
    return number > 0 && number < 1000 ? number : std::nullopt;
}
}  // namespace

const NameTable& NamesOf(Alignment) { return EnumTable<Alignment>(); }

std::string Text::Literal(std::string_view text)
{
    std::string literal;
    for (char c : text)
    {
        literal += c;
        if (c == '<') literal += "\xe2\x81\xa0";  // an unseen joiner: it is no tag any more
    }
    return literal;
}

const Font& Text::Letters() const { return Face ? *Face : _fonts->Usual(); }

float Text::OutlineShare() const
{
    constexpr float Thickest = 0.13f;  // more would close the holes of small letters
    return Outline.A > 0 ? std::min(OutlineWidth / std::max(FitSize ? MaxSize : Size, 1e-3f), Thickest) : 0;
}

float Text::ShareLeftOfLines() const
{
    const float share = float(int(Align) % 3) / 2;
    return Mirrored ? 1 - share : share;
}

Vector2 Text::Measure() const
{
    LayOut();
    return SizeOfLines() * _size;
}

std::vector<size_t> Text::LineStarts() const
{
    LayOut();
    std::vector<size_t> starts;
    for (const Line& line : _lines)
        starts.push_back(line.First < _characters.size() ? _characters[line.First].Byte : Value.size());
    return starts;
}

bool Text::SplitsWords() const
{
    LayOut();
    return _splitsWords;
}

Vector2 Text::GapBefore(size_t behind) const
{
    LayOut();
    const size_t next = _characters.size() - std::min(behind, _characters.size());
    const Line* line = &_lines.front();
    while (line != &_lines.back() && line[1].First <= next) ++line;
    float along = 0;
    for (size_t i = line->First; i < next; ++i) along += _characters[i].Advance * _size;
    return line->Start + Vector2{RightToLeft ? -along : along, -LineHeight * line->Height * _size / 2};
}

size_t Text::CountBehind(Vector2 place) const
{
    LayOut();
    auto distance = [&](size_t behind) {
        const Vector2 way = GapBefore(behind) - place;
        return std::pair(std::abs(way.Y), std::abs(way.X));  // the line counts first
    };
    size_t nearest = 0;
    for (size_t behind = 1; behind <= _characters.size(); ++behind)
        if (distance(behind) < distance(nearest)) nearest = behind;
    return nearest;
}

Bounds Text::LocalExtent() const
{
    if (Box.X > 0 && Box.Y > 0) return {-Box * BoxPivot, Box - Box * BoxPivot};
    Vector2 size = Measure();
    int row = int(Align) / 3;
    Vector2 min{-size.X * ShareLeftOfLines(), -size.Y * float(2 - row) / 2};
    return {min, min + size};
}

// ---- layout ----

void Text::LayOut() const
{
    if (_fonts == nullptr) throw std::logic_error("a text outside a scene has no font");
    const Font* letters = &Letters();
    auto now = std::tie(Value, letters, Size, MinSize, MaxSize, LineSpacing, FitSize, Wraps, RightToLeft, Markup, Align,
        Box, BoxPivot, Shrinks, Mirrored, OutlineWidth);
    if (now == _laidOut) return;
    _laidOut = now;
    Read();
    TurnPhrases(0, _characters.size());

    auto lines = [this](float size) {
        _size = size;
        Break(Wraps && Box.X > 0 ? Box.X / size : 1e9f);
    };
    lines(FitSize ? MaxSize : Size);
    auto fits = [this] {
        Vector2 taken = SizeOfLines() * _size;
        return !_splitsWords && (Box.X <= 0 || taken.X <= Box.X + 0.01f) && (Box.Y <= 0 || taken.Y <= Box.Y + 0.01f);
    };
    if ((FitSize || Shrinks) && !fits())
    {
        float low = FitSize ? MinSize : Size / 2, high = _size;
        for (int i = 0; i < 10; ++i)
        {
            float middle = (low + high) / 2;
            lines(middle);
            (fits() ? low : high) = middle;
        }
        lines(low);
    }
    // Lines are broken at the least width that needs no more of them: always when centred, else to leave no short rest.
    const bool isUneven = int(Align) % 3 == 1 || _lines.back().Width * _size < 0.4f * Box.X;
    if (Wraps && Box.X > 0 && _lines.size() > 1 && !_splitsWords && isUneven)
    {
        const size_t count = _lines.size();
        float enough = Box.X / _size, narrow = enough / 2;
        for (int i = 0; i < 6; ++i)
        {
            const float middle = (narrow + enough) / 2;
            Break(middle);
            (_lines.size() == count && !_splitsWords ? enough : narrow) = middle;
        }
        Break(enough);
    }
    for (const Line& line : _lines) TurnPhrases(line.First, line.Last);
    Place();
}

// Turns round the words of each phrase between these characters. They arrive as a line from right to left shows them,
// the last word first. Lines are broken in the order in which the words are read, so all are turned before, and those
// of each line back afterwards.
void Text::TurnPhrases(size_t first, size_t last) const
{
    while (last > first && IsSpace(_characters[last - 1].Code)) --last;  // they hang over the end of the line
    for (const Phrase& phrase : _phrases)
    {
        const size_t from = std::max(first, phrase.First), to = std::min(last, phrase.Last);
        if (from < to) std::reverse(_characters.begin() + ptrdiff_t(from), _characters.begin() + ptrdiff_t(to));
    }
}

// Takes the tags out of the text and finds who draws each character.
void Text::Read() const
{
    _characters.clear();
    _phrases.clear();
    bool isInPhrase = false;
    Styles styles(1);  // outside all tags
    for (size_t at = 0; at < Value.size();)
    {
        size_t end = Markup && Value[at] == '<' ? Value.find('>', at) : Value.npos;
        if (end != Value.npos && ReadTag(std::string_view(Value).substr(at + 1, end - at - 1), at, styles))
        {
            at = end + 1;
            continue;
        }
        size_t begin = at;
        char32_t code = NextCharacter(Value, at);
        if (code != PhraseEdge) Add(code, begin, styles.back().second);
        else if (std::exchange(isInPhrase, !isInPhrase)) _phrases.back().Last = _characters.size();
        else _phrases.push_back({_characters.size(), _characters.size()});
    }
    for (size_t first = 0; first < _characters.size();) first += JoinFigures(first);
}

// A flag, a figure with its skin tone, or a family is typed as several characters and shown as one picture. Answers
// how many characters are done with.
size_t Text::JoinFigures(size_t first) const
{
    constexpr size_t Longest = 10;
    auto combines = [](char32_t c) { return c == FigureJoiner || IsFlagLetter(c) || IsSkinTone(c); };
    std::u32string codes;
    for (size_t i = first; i < _characters.size() && codes.size() < Longest; ++i)
    {
        const Character& next = _characters[i];
        if (!next.Figure && !combines(next.Code) && !IsUnseen(next.Code)) break;
        codes += next.Code;
    }
    for (; codes.size() > 1 && std::ranges::any_of(codes, combines); codes.pop_back())
    {
        // In a text from right to left they stand like a Latin word: the last comes first.
        PictureRef figure = _fonts->Figure(RightToLeft ? std::u32string(codes.rbegin(), codes.rend()) : codes);
        if (!figure) continue;
        for (Character& part : std::span(_characters).subspan(first + 1, codes.size() - 1))
            part = {.Code = FigureJoiner, .Byte = part.Byte};
        _characters[first].Figure = std::move(figure);
        _characters[first].Advance = FigureAdvance * _characters[first].Scale;
        return codes.size();
    }
    return 1;
}

// Returns false for an unknown tag, which is then shown as plain text.
bool Text::ReadTag(std::string_view tag, size_t at, Styles& styles) const
{
    Character style = styles.back().second;
    if (tag == "/color" || tag == "/size")
    {
        if (styles.back().first != tag[1]) return false;
        styles.pop_back();
    }
    else if (tag.starts_with("color="))
    {
        auto tint = Colour::Parse(tag.substr(6));
        if (!tint) return false;
        style.Tint = *tint;
        style.HasTint = true;
        styles.emplace_back('c', style);
    }
    else if (tag.starts_with("size="))
    {
        bool isPart = tag.ends_with('%');
        auto size = NumberIn(tag.substr(5, tag.size() - 5 - size_t(isPart)));
        if (!size) return false;
        style.Scale = isPart ? *size / 100 : *size / std::max(Size, 1e-3f);
        styles.emplace_back('s', style);
    }
    else
    {
        constexpr std::string_view Begin = "sprite=\"", Middle = "\" name=\"";
        size_t middle = tag.find(Middle);
        if (!tag.starts_with(Begin) || !tag.ends_with('"') || middle == tag.npos || middle < Begin.size()) return false;
        std::string_view atlas = tag.substr(Begin.size(), middle - Begin.size());
        std::string_view name = tag.substr(middle + Middle.size(), tag.size() - middle - Middle.size() - 1);
        style.Figure = _fonts->Figure(std::string(atlas), std::string(name));
        if (!style.Figure) return false;
        Add(PictureCode, at, style);
    }
    return true;
}

void Text::Add(char32_t code, size_t byte, const Character& style) const
{
    Character character = style;
    character.Code = code;
    character.Byte = uint32_t(byte);
    if (!character.Figure && code != '\n' && !IsUnseen(code) && !Letters().At(code).Exists)
    {
        character.Figure = _fonts->Figure(std::u32string(1, code));
        if (!character.Figure && !IsFlagLetter(code) && !Letters().Borrow(code))
        {
            _fonts->Missing(code);
            if (!IsMark(code) && !IsSpace(code)) character.Code = UnknownSign;
            if (!Letters().At(character.Code).Exists) Letters().Borrow(character.Code);
        }
    }
    if (character.Figure) character.Advance = FigureAdvance;
    else if (code != '\n' && !IsUnseen(code) && !IsMark(code)) character.Advance = Letters().At(character.Code).Advance;
    character.Advance *= character.Scale;
    // Outlined words and digits stand apart, so that a band of the outline stays between them.
    constexpr float LeastSpace = 0.17f;
    if (IsSpace(code)) character.Advance = std::max(character.Advance, (LeastSpace + OutlineShare()) * character.Scale);
    if (IsDigit(code) && !_characters.empty() && IsDigit(_characters.back().Code))
        (RightToLeft ? character : _characters.back()).Advance += OutlineShare() * 0.5f;
    if (code == '!' && !RightToLeft && !_characters.empty())  // "l!" would read as two letters
        _characters.back().Advance += OutlineShare() * 0.5f;
    _characters.push_back(std::move(character));
}

// Lines end at line feeds, else after the last space that fits, else where a word is too long.
void Text::Break(float width) const
{
    _lines.clear();
    _splitsWords = false;
    size_t first = 0, space = 0;             // space: after the last one of this line
    float taken = 0, seen = 0, atSpace = 0;  // seen: without the spaces at the end
    for (size_t i = 0; i < _characters.size(); ++i)
    {
        const Character& character = _characters[i];
        if (character.Code == '\n')
        {
            _lines.push_back({first, i, seen, 1});
            first = space = i + 1;
            taken = seen = 0;
            continue;
        }
        if (IsSpace(character.Code))
        {
            if (i == 0 || !IsSpace(_characters[i - 1].Code)) atSpace = seen;
            taken += character.Advance;
            space = i + 1;
            continue;
        }
        while (character.Advance > 0 && taken + character.Advance > width + 1e-4f && i > first)
        {
            bool atWord = space > first;
            _lines.push_back({first, atWord ? space : i, atWord ? atSpace : seen, 1});
            _splitsWords |= !atWord;
            first = space = atWord ? space : i;
            taken = 0;
            for (size_t j = first; j < i; ++j) taken += _characters[j].Advance;
        }
        taken += character.Advance;
        seen = taken;
    }
    _lines.push_back({first, _characters.size(), seen, 1});
    for (Line& line : _lines)
        for (size_t i = line.First; i < line.Last; ++i)
            line.Height = i == line.First ? _characters[i].Scale : std::max(line.Height, _characters[i].Scale);
}

Vector2 Text::SizeOfLines() const
{
    Vector2 size;
    for (const Line& line : _lines)
    {
        size.X = std::max(size.X, line.Width);
        size.Y += LineHeight * line.Height * (&line == &_lines.back() ? 1 : LineSpacing);
    }
    return size;
}

void Text::Place() const
{
    Bounds box = LocalExtent();
    Vector2 taken = SizeOfLines() * _size;
    int row = int(Align) / 3;
    float top = box.Max.Y - (box.Size().Y - taken.Y) * float(row) / 2;
    for (Line& line : _lines)
    {
        float x = box.Min.X + (box.Size().X - line.Width * _size) * ShareLeftOfLines();
        float pen = RightToLeft ? x + line.Width * _size : x, baseline = top - Font::Ascent * line.Height * _size;
        line.Start = {pen, top};
        const Character* base = nullptr;
        for (size_t i = line.First; i < line.Last; ++i)
        {
            Character& character = _characters[i];
            float size = _size * character.Scale;
            if (IsMark(character.Code) && base && !character.Figure)
            {
                const Bounds &mark = Letters().At(character.Code).Ink, &under = Letters().At(base->Code).Ink;
                float lift = mark.Min.Y > 0 ? std::max(0.0f, under.Max.Y + 0.05f - mark.Min.Y)
                                            : std::min(0.0f, under.Min.Y - 0.05f - mark.Max.Y);
                character.Place = base->Place + Vector2{under.Centre().X - mark.Centre().X, lift} * size;
                continue;
            }
            if (RightToLeft) pen -= character.Advance * _size;
            character.Place = {pen, baseline};
            if (!RightToLeft) pen += character.Advance * _size;
            if (!IsUnseen(character.Code)) base = &character;
        }
        top -= LineHeight * LineSpacing * line.Height * _size;
    }
    EnlargeLoneZero();
}

// The Persian zero is half as high as the other digits. Beside them that tells it from the five; alone it would be an
// outline with a dot in it.
void Text::EnlargeLoneZero() const
{
    constexpr char32_t PersianZero = 0x6f0;
    constexpr float Growth = 1.6f;
    if (_characters.size() != 1 || _characters.front().Code != PersianZero) return;
    Character& zero = _characters.front();
    zero.Place -= Letters().At(PersianZero).Ink.Centre() * (_size * zero.Scale * (Growth - 1));
    zero.Scale *= Growth;
}

// ---- drawing ----

float Text::ShareRevealed(size_t character) const
{
    if (Revealed < 0) return 1;
    auto isDigit = [this](size_t i) { return IsDigit(_characters[i].Code); };
    // A number stands from left to right and comes as one, else 25 would begin as 5.
    while (RightToLeft && character > 0 && isDigit(character) && isDigit(character - 1)) --character;
    return std::clamp((Revealed - float(character)) / FaintCharacters, 0.0f, 1.0f);
}

// All that is drawn bends as one sheet, so that joined letters stay joined.
float Text::LiftAt(float x) const
{
    if (Arch == 0 || Box.X <= 0) return 0;
    const float side = 2 * (x / Box.X + BoxPivot.X) - 1;
    return -Arch * Box.Y * side * side;
}

void Text::Draw(Brush& brush)
{
    if (Value.empty() || brush.Tint.A <= 0) return;
    LayOut();
    const Font& font = Letters();
    float pixels = brush.Place().Scale() * _size;
    if (pixels < 1) return;

    auto letters = [&](float outline, auto colourOf) {
        for (size_t i = 0; i < _characters.size(); ++i)
        {
            const Character& character = _characters[i];
            if (character.Figure || character.Code == '\n' || IsSpace(character.Code) || IsUnseen(character.Code))
                continue;
            const float share = ShareRevealed(i);
            if (share <= 0) continue;
            const Font::Drawn& drawn = font.Draw(character.Code, pixels * character.Scale, outline / character.Scale);
            float texel = _size * character.Scale / drawn.Size;
            const PixelArea& area = drawn.Pixels->Place;
            Vector2 corner = character.Place + drawn.Corner * texel;
            const float right = corner.X + float(area.Width) * texel;
            brush.Stamp(*drawn.Pixels, {{corner.X, corner.Y - float(area.Height) * texel}, {right, corner.Y}},
                Faded(colourOf(character), share), LiftAt(corner.X), LiftAt(right));
        }
    };
    auto toned = [&](Colour colour) {
        if (!brush.Grey) return Pack(colour);
        float light = colour.R * 0.3f + colour.G * 0.59f + colour.B * 0.11f;
        return Pack(Lerp(colour, {light, light, light, colour.A}, 0.75f));
    };
    if (OutlineWidth > 0 && Outline.A > 0)
        letters(OutlineShare(),
            [colour = toned(Outline.WithAlpha(Outline.A * brush.Tint.A))](const Character&) { return colour; });
    letters(0, [&](const Character& character) {
        return toned(character.HasTint ? character.Tint.WithAlpha(character.Tint.A * brush.Tint.A) : brush.Tint);
    });
    if (brush.Glow.A > 0) letters(0, [colour = Pack(brush.Glow) & 0xffffff](const Character&) { return colour; });

    const float opacity = brush.Tint.A;
    for (size_t i = 0; i < _characters.size(); ++i)
        if (const Character& character = _characters[i]; character.Figure)
        {
            brush.Tint = White.WithAlpha(opacity * ShareRevealed(i));
            float size = _size * character.Scale;
            Vector2 middle = character.Place + Vector2{0.55f, 0.355f} * size;
            middle.Y += LiftAt(middle.X);
            brush.Show(*character.Figure, Bounds::Around(middle, {size, size}));
        }
}

void Text::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(Value, Face, Size, MinSize, MaxSize, FitSize, Align, Wraps, LineSpacing, RightToLeft, Markup, Revealed,
        Outline, OutlineWidth, Shrinks, Arch, Box, BoxPivot);
}

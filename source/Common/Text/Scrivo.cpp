#include "Common/Text/Scrivo.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(NumberMode) { return EnumTable<NumberMode>(); }

namespace
{
// "12", "7/10", "x2" and "+5" are; names, tags and sentences are not.
bool IsAmount(std::string_view text)
{
    auto isLetter = [](unsigned char c) { return c > 127 || (std::isalpha(c) && c != 'x'); };
    return std::ranges::none_of(text, isLetter);
}

// Gives the text its direction and answers what it is to draw.
std::string Prepare(Text& renderer, const std::string& text, NumberMode numbers, bool autoAlign)
{
    if (text.empty()) return {};
    renderer.RightToLeft = ScrivoCore::IsRTLInput(text);
    if (!renderer.RightToLeft) return text;
    if (autoAlign)
    {
        const bool standsRight = ScrivoCore::IsRTLCharacter(FromUtf8(text).front());
        renderer.Align = standsRight != renderer.Mirrored ? Alignment::Right : Alignment::Left;
    }

    // The renderer lays the characters from right to left, the first one at the right.
    ScrivoCore core(numbers);
    core.PhraseEdge = Text::PhraseEdge;
    std::u32string characters = core.FixRTL(FromUtf8(text));
    std::ranges::reverse(characters);
    return ToUtf8(characters);
}

// The menu sets all its texts whenever it is shown. One that stays the same keeps its place in memory: each new one
// would hold a page that the last level has left empty.
void Put(std::string text, std::string& into)
{
    if (into != text) into = std::move(text);
}
}  // namespace

void Scrivo::SetText(std::string text)
{
    Put(std::move(text), _text);
    SetText();
}

void Scrivo::Created()
{
    FindRequiredComponent();
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged& change) {
        if (!_text.empty() && IsAmount(_text)) SetText();  // in the digits of the new language
        OnLanguageChanged.Publish(change);
    });
}

void Scrivo::Fields(FieldList& f) { f("numberMode", _numberMode); }

void Scrivo_MeshText::FindRequiredComponent()
{
    if (!_textSource) _textSource = Owner().Find<Text>();
}

void Scrivo_MeshText::SetText()
{
    FindRequiredComponent();
    if (!_textSource) return;
    const bool changesDigits = _localDigits && _language != nullptr && IsAmount(_text);
    Put(Prepare(*_textSource, changesDigits ? _language->Digits(_text) : _text, _numberMode, _autoAlign),
        _textSource->Value);
}

void Scrivo_MeshText::Created()
{
    Scrivo::Created();
    if (!_text.empty()) SetText();
}

void Scrivo_MeshText::Fields(FieldList& f)
{
    Scrivo::Fields(f);
    f("textSource", _textSource)("autoAlign", _autoAlign)("localDigits", _localDigits)("text", _text);
}

void AnimatedText::Show(std::string value)
{
    Text* text = Source();
    if (!text) return;
    text->Value = std::move(value);
    text->Revealed = 0;
}

void AnimatedText::Update()
{
    Text* text = Source();
    if (!text || text->Revealed < 0) return;
    text->Revealed += CharactersPerSecond * float(Owner().Loop().Delta());
    if (text->Revealed >= float(text->Value.size()) + Text::FaintCharacters) text->Revealed = -1;
}

void AnimatedText::Fields(FieldList& f) { f.FIELDS(CharactersPerSecond); }

void Scrivo_AnimatedText::FindRequiredComponent()
{
    if (!_textSource) _textSource = Owner().Find<AnimatedText>();
    if (!_textSource) return;
    const auto& letters = _textSource->Owner().Children();  // of an earlier text
    while (!letters.empty()) letters.back()->DestroyNow();
}

void Scrivo_AnimatedText::SetText()
{
    FindRequiredComponent();
    Text* text = _textSource ? _textSource->Source() : nullptr;
    if (text) _textSource->Show(Prepare(*text, _text, _numberMode, _autoAlign));
}

void Scrivo_AnimatedText::Fields(FieldList& f)
{
    Scrivo::Fields(f);
    f("textSource", _textSource)("autoAlign", _autoAlign);
}

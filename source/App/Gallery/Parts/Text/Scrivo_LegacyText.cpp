#include "App/Gallery/Parts/Text/Scrivo_LegacyText.h"

void Scrivo_LegacyText::SetText()
{
    if (!_textSource) return;
    _textSource->RightToLeft = false;
    _textSource->Value = _text;
    if (!ScrivoCore::IsRTLInput(_text)) return;  // shaping would move the signs of a Latin sentence
    const std::vector<size_t> starts = _textSource->LineStarts();
    std::string lines;  // the last one first: shaping turns the whole text round
    for (size_t i = 0; i < starts.size(); ++i)
    {
        const size_t end = i + 1 < starts.size() ? starts[i + 1] : _text.size();
        std::string line = _text.substr(starts[i], end - starts[i]);
        while (line.ends_with('\n') || line.ends_with('\r')) line.pop_back();
        lines = i == 0 ? line : line + "\n" + lines;
    }
    _textSource->Value = ScrivoCore::Fix(lines, _numberMode);
}

void Scrivo_LegacyText::Fields(FieldList& f)
{
    Scrivo::Fields(f);
    f("textSource", _textSource);
}

#include "App/Gallery/Parts/Text/LocalizeFont.h"

void LocalizeFont::Localize()
{
    const std::string& code = Selected().Code();
    FontRef font;
    if (code == "fa" || code == "en") font = _assets->Load<Font>(code + "_Font");
    if (code == "fa") _currentExtraSize = float(_perExtraFontSize);
    if (code == "en") _currentExtraSize = float(_enExtraFontSize);

    if (!_text) _text = Owner().Find<Text>();
    if (!_text) return;
    if (_orgFontSize < 0) _orgFontSize = _text->Size;
    if (font) _text->Face = font;
    _text->Size = _orgFontSize + _currentExtraSize;
}

void LocalizeFont::Fields(FieldList& f)
{
    LocalizeBehaviour::Fields(f);
    f("text", _text)("per_extraFontSize", _perExtraFontSize)("en_extraFontSize", _enExtraFontSize);
}

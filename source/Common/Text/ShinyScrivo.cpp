#include "Common/Text/ShinyScrivo.h"

void ShinyScrivo::SetText(const std::string& text, bool isShiny)
{
    _text = text;
    _isShiny = isShiny && !text.empty();
    _txtNormal->Owner().SetActive(!_isShiny);
    _txtShiny->Owner().SetActive(_isShiny);
    _txtShiny->SetText(text);
    _txtNormal->SetText(text);
}

void ShinyScrivo::SetText(const std::string& text, bool hasShinyStyle, int styleExpireTs)
{
    SetText(text, hasShinyStyle && IOnlineTime::ConvertToUnixTimeSeconds(styleExpireTs) >= _onlineTime->UtcNowOffset());
}

void ShinyScrivo::Fields(FieldList& f)
{
    f("_txtNormal", _txtNormal)("_txtShiny", _txtShiny);
}

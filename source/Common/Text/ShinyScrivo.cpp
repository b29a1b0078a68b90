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

void ShinyScrivoExtension::SetText(ShinyScrivo& label, const std::string& text, const AvatarData& avatar)
{
    const int64_t expiry = IOnlineTime::ConvertToUnixTimeSeconds(avatar.StyleExpireTs);
    label.SetText(text, avatar.Style == Style::Shiny && expiry >= label.OnlineTime().UtcNowOffset());
}

void ShinyScrivo::Fields(FieldList& f) { f.FIELDS(_txtNormal, _txtShiny); }

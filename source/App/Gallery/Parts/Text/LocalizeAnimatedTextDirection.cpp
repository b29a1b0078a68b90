#include "App/Gallery/Parts/Text/LocalizeAnimatedTextDirection.h"

void LocalizeAnimatedTextDirection::Localize()
{
    if (!_text) _text = Owner().Find<AnimatedText>();
}

void LocalizeAnimatedTextDirection::Fields(FieldList& f)
{
    LocalizeBehaviour::Fields(f);
    f("text", _text);
}

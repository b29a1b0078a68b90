#pragma once
#include "Common/Text/Localisers.h"

// Looks up the animated text beside it, and has nothing to turn there: an AnimatedText finds its direction by itself.
class LocalizeAnimatedTextDirection : public LocalizeBehaviour
{
public:
    void Fields(FieldList& f) override;

private:
    void Localize() override;
    Ref<AnimatedText> _text;
};

#pragma once
#include "Common/Text/Localisers.h"
#include "Engine/Data/Assets.h"

// Gives a text the font of the language, and makes it a little larger or smaller there.
class LocalizeFont : public LocalizeBehaviour
{
public:
    void Fields(FieldList& f) override;

private:
    void Localize() override;

    Ref<Text> _text;
    int _perExtraFontSize = 0, _enExtraFontSize = 0;

    Service<Assets> _assets;
    float _orgFontSize = -1, _currentExtraSize = 0;  // the size before any adjustment; −1 until it is known
};

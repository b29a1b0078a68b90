#pragma once
#include "Common/Text/Scrivo.h"

// Shapes a text that is always drawn from left to right: the lines are laid out first and each is turned by itself.
class Scrivo_LegacyText : public Scrivo
{
public:
    using Scrivo::SetText;
    void Fields(FieldList& f) override;

protected:
    void SetText() override;

private:
    Ref<Text> _textSource;
};

#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class Scrivo;

// Explains the pass in a few lines.
class ZestlePassInfoDialog : public AnimatedUIAsync<ZestlePassInfoDialog>
{
public:
    void Init(const DynamicTexts& texts) { _texts = &texts; }
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtInfo;
    const DynamicTexts* _texts = nullptr;
};

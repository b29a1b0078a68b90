#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class Scrivo;

// Explains the pass in a few lines.
class ZestlePassInfoDialog : public AnimatedUIAsync<ZestlePassInfoDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtInfo;
    Service<const DynamicTexts> _texts;
};

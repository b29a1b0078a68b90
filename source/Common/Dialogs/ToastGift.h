#pragma once
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"
#include "Framework/Bank/BankItem.h"

class Assets;
class Language;
class StaticVariables;

// A reward that rises from its screen once: icon and amount.
class ToastGift : public Component
{
public:
    Task<> PlayToast(BankItem gift, bool destroyAtEnd);  // ends when it has played

    void Fields(FieldList& f) override
    {
        f("_imgIcon", _imgIcon)("_txtCount", _txtCount)("_animController", _animController);
    }

private:
    Ref<Image> _imgIcon;
    Ref<::Text> _txtCount;
    Ref<Timeline> _animController;
    Service<StaticVariables> _staticVariables;
    Service<Assets> _assets;
    Service<Language> _language;
};

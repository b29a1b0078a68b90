#pragma once
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"
#include "Framework/Bank/BankItem.h"

class Assets;
class DynamicTexts;
class Language;
class Scrivo;
class StaticVariables;

// A reward that rises from its screen once: icon and amount.
class ToastGift : public Component
{
public:
    Task<> PlayToast(BankItem gift, bool destroyAtEnd);  // ends when it has played

    void Fields(FieldList& f) override { f.FIELDS(_imgIcon, _unlimited, _double, _txtCount, _animController); }

private:
    Ref<Image> _imgIcon;
    Ref<SceneObject> _unlimited, _double;  // the signs on what is given for a time, and on what doubles others
    Ref<Scrivo> _txtCount;
    Ref<Timeline> _animController;
    Service<StaticVariables> _staticVariables;
    Service<Assets> _assets;
    Service<DynamicTexts> _texts;
    Service<Language> _language;
};

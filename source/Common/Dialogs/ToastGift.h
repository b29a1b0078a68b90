#pragma once
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"
#include "Framework/Bank/BankItem.h"

class Assets;
class DynamicTexts;
class Language;
class Scrivo;
class StaticVariables;
class Template;

// A reward that rises from its screen once: icon and amount.
class ToastGift : public Component
{
public:
    Task<> PlayToast(BankItem gift, bool destroyAtEnd);  // ends when it has played

    // One copy for each gift, begun one after another and standing one below the other. Ends when all have played.
    static Task<> PlayToasts(std::vector<BankItem> gifts, std::shared_ptr<const Template> toast, SceneObject& parent,
        Vector3 place, double gap, CancelToken until);

    void Fields(FieldList& f) override;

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

#pragma once
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"
#include "Framework/Bank/BankItem.h"

class Assets;
class Language;
class StaticVariables;
class Template;

// One short message, on a copy of the toast's template.
class ToastView : public Component
{
public:
    Ref<Scrivo> Text;
    Ref<Timeline> TextAnimator;  // it appears, stays and disappears
    void Fields(FieldList& f) override { f("Text", Text)("TextAnimator", TextAnimator); }
};

// Shows one short message over everything; a newer one takes its place at once. A service.
class Toast : public Component
{
public:
    void Show(const std::string& text) { Show(text, 0, 1); }
    void Show(const std::string& text, float yOffset, float textScale, float /*animTimeScale*/ = 1);

    void Fields(FieldList& f) override;

private:
    Task<> Play(Ref<ToastView> toast);

    std::shared_ptr<const Template> _template;
    float _maxWaitTime = 3.11f;   // game seconds
    Ref<ToastView> _initedToast;  // on the screen now
};

// A reward that rises from its screen once: icon and amount.
class ToastGift : public Component
{
public:
    Task<> PlayToast(BankItem gift, bool destroyAtEnd);  // ends when it has played

    void Init(StaticVariables& staticVariables, Assets& assets, Language& language);
    void Fields(FieldList& f) override
    {
        f("_imgIcon", _imgIcon)("_txtCount", _txtCount)("_animController", _animController);
    }

private:
    Ref<Image> _imgIcon;
    Ref<::Text> _txtCount;
    Ref<Timeline> _animController;
    StaticVariables* _staticVariables = nullptr;
    Assets* _assets = nullptr;
    Language* _language = nullptr;
};

#pragma once
#include "Common/Dialogs/ToastView.h"

class Template;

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

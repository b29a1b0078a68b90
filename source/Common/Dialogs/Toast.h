#pragma once
#include "Common/Dialogs/ToastView.h"

class SceneTree;
class Template;
class Toast;

// On the frame of dialogs: while one is open, toasts stand at its height, clear of what the player needs.
class ToastHeight : public Component
{
public:
    float Height = 0;  // of their middle above the screen's lower edge; below 0, from the upper one, clear of a notch
    float Width = 0;   // at least, where a toast lies on words: it hides them whole
    void OnEnabled() override;
    void Fields(FieldList& f) override { f.FIELDS(Height, Width); }

private:
    OptionalService<Toast> _toast;
};

// Shows one short message over everything; a newer one takes its place at once. A service.
class Toast : public Component
{
public:
    void Show(const std::string& text) { Show(text, 0, 1); }
    void Show(const std::string& text, float yOffset, float textScale, float /*animTimeScale*/ = 1);
    bool IsShown() const { return bool(_initedToast); }
    void Hide();
    void MakeWayFor(const ToastHeight& dialog);  // which opens over it

    void Fields(FieldList& f) override;

private:
    float HeightAt(const ToastHeight& dialog) const;
    Task<> Play(Ref<ToastView> toast);

    AssetRef<Template> _template;
    float _maxWaitTime = 3.11f;  // game seconds
    Service<SceneTree> _tree;
    Ref<ToastView> _initedToast;  // on the screen now
};

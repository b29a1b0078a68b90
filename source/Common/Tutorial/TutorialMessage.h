#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Layout.h"

// A bubble in which the bird explains something.
class TutorialMessage : public MonoSpawnableAsync<TutorialMessage>
{
public:
    // The offset counts from the middle of the screen, in units. callToAction: it has a button that disposes it.
    void Show(const std::string& message, Vector2 textOffset, bool callToAction);
    void Show(const std::string& message, bool callToAction) { Show(message, {}, callToAction); }
    void KeepClearOf(const Bounds& pixels);  // moves above or below them, when it would cover them
    void Hide() { _messageTrans->Owner().SetActive(false); }
    void ForceRefreshLayout() { Rebuild(_layoutGroup.Get()); }

    struct Disposed
    {};
    Topic<Disposed> OnDisposed;
    void Dispose() override;

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _defaultPanel, _callToActionPanel;  // one of them lies behind the text
    Ref<Rectangle> _messageTrans;
    Ref<Scrivo> _txtMessage;
    Ref<LayoutGroup> _layoutGroup;
    Ref<Button> _btnCallToAction;  // may be none
    bool _isDisposed = false;
};

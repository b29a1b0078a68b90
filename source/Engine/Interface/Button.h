#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Services/Topic.h"

// Calls its listeners in order when it is clicked. Pressed, its face sinks onto its foot.
class Button : public Component, public IPointerDown, public IPointerUp, public IPointerClick
{
public:
    bool Interactable = true;
    bool AtOnce = false;  // it is clicked as it is touched, not as it is let go: for games of skill

    // The answer takes it off again; it also goes with the token.
    int AddListener(std::function<void()> action, CancelToken until = {});
    void RemoveListener(int listener);
    void RemoveAllListeners();
    Task<> NextClick(CancelToken until = {});  // ends inside the click, after the listeners

    void Click();           // whatever is forbidden
    void Submit();          // as if it were touched
    bool IsUsable() const;  // interactable, with all groups around it
    bool HasListeners();    // or somebody waits for its next click

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void PointerClick(PointerEvent& event) override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    struct Listener
    {
        int Id;
        CancelToken Until;
        std::function<void()> Action;
    };
    void Sink(float depth, double seconds, Ease curve);
    void Show(float sunk);

    std::vector<Listener> _listeners;
    struct Clicked
    {};
    Topic<Clicked> _clicked;
    int _lastId = 0;
    Ref<SceneObject> _face;  // none: the whole button shrinks a little
    float _depth = 12;       // of the foot, in units
    float _sunk = 0;         // 0 up, 1 on the foot
    Vector3 _rest;           // the face's place, or the button's scale
    Motion _motion;
};

#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"

// On or off; shows one object or the other.
class Toggle : public Component, public IPointerClick
{
public:
    bool Interactable = true;
    Topic<bool> Changed;

    bool IsOn() const { return _isOn; }
    void Set(bool on, bool tell = true);  // tells only when it changes

    void PointerClick(PointerEvent& event) override;
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void Show();
    bool _isOn = false;
    Ref<SceneObject> _on, _off;
};

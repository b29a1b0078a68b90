#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Pointer;

// Lets the back key click the button of its object, but only while nothing covers that button: so the key reaches the
// topmost dialog alone, and a small pop-up in it first. The close buttons of the kit's dialog and page have one.
class BackButton : public Component
{
public:
    void Update() override;
    void LateUpdate() override;
    void OnDisabled() override { _isDue = false; }  // else it would keep the next key from all others
    void Fields(FieldList& f) override;

    static bool HasWork(const SceneObject& in);  // something in there is open that the back key closes

private:
    bool IsTopmost() const;

    Ref<SceneObject> _target;  // what must lie on top at the button's place; none: its own object
    Service<Pointer> _pointer;
    bool _isDue = false;
};

#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Pointer;
class ScrollView;

// Keeps a list of pictures still while two fingers pinch it. Afterwards it scrolls again, at its own size.
class DisableScrollOnZoom : public Component
{
public:
    void Update() override;
    void Fields(FieldList& f) override;

private:
    Ref<ScrollView> _scrollRect;
    Ref<SceneObject> _zoomTarget;
    Service<Pointer> _pointer;
};

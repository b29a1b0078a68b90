#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Scene/Scene.h"
#include "MiniGames/Feeder/FeedingOrder.h"

// Shows the swipe to one side over the whole screen, and fades away when a finger is lifted from it.
class SwipeHint : public Component, public IPointerDown, public IPointerUp
{
public:
    void Show(HungryCharacterType side, std::function<void()> onHidden);

    void PointerDown(PointerEvent&) override {}  // a release reaches only the component that took the press
    void PointerUp(PointerEvent& event) override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _leftHand, _rightHand;
    std::function<void()> _onHidden;
};

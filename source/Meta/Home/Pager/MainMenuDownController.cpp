#include "Meta/Home/Pager/MainMenuDownController.h"

#include "Engine/Scene/Scene.h"

void MainMenuDownController::LateUpdate()
{
    const SceneObject& page = *Owner().Parent();
    const float offCentre = page.LocalPosition().X + page.Parent()->LocalPosition().X;
    const float shift = offCentre * _moveSpeed;
    if (shift == _shift) return;
    auto& layer = Owner().Get<Rectangle>();
    layer.SetAnchoredPosition(layer.AnchoredPosition() + Vector2{shift - _shift, 0});
    _shift = shift;
}

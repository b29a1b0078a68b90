#include "MiniGames/Arcade/Movers/Parallax.h"
#include "Engine/Interface/Canvas.h"

void Parallax::Started()
{
    _camera = Owner().FindInParents<Canvas>()->Through->Owner();
    _cameraStartY = _camera->Position().Y;
    _startPos = Owner().Get<Rectangle>().AnchoredPosition();
}

void Parallax::LateUpdate()
{
    const float risen = _camera->Position().Y - _cameraStartY;
    Owner().Get<Rectangle>().SetAnchoredPosition(_startPos - Vector2{0, risen * _amount});
}

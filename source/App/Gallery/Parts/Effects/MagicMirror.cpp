#include "App/Gallery/Parts/Effects/MagicMirror.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Interface/Image.h"

void MagicMirror::UpdateUV()
{
    if (auto* image = Owner().Find<Image>()) image->FlipX = true;
    if (auto* sprite = Owner().Find<Sprite>()) sprite->FlipX = true;
}

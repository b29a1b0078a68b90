#pragma once
#include "Engine/Draw/Sprite.h"
#include "Gameplay/Pieces/Health/ChangableOnHealth.h"

// A picture for each health. What has none keeps the one before.
class SpritePerHealth : public ChangableOnHealth
{
public:
    void Fields(FieldList& f) override;

private:
    void OnHealthChange(int health) override;
    std::map<int, PictureRef> _sprites;
    Ref<Sprite> _renderer;
};

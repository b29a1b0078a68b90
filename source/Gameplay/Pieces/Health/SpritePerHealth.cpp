#include "Gameplay/Pieces/Health/SpritePerHealth.h"
#include "Engine/Data/Assets.h"

void SpritePerHealth::OnHealthChange(int health)
{
    if (auto found = _sprites.find(health); found != _sprites.end() && _renderer) _renderer->Shown = found->second;
}

void SpritePerHealth::Fields(FieldList& f) { f.FIELDS(_sprites, _renderer); }

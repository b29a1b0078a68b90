#include "Gameplay/Pieces/Animation/PowerUpAnimData.h"
#include "Engine/Data/Assets.h"

const PowerUpEffect* PowerUpAnimData::GetAnimation(Core::PowerUpType type) const
{
    auto found = _powerUpAnims.find(type);
    return found == _powerUpAnims.end() ? nullptr : &found->second;
}

void PowerUpAnimData::Fields(FieldList& f) { f.FIELDS(_powerUpAnims); }

void PowerUpEffect::Fields(FieldList& f) { f.FIELDS(PowerUpType, SequencerController, Duration); }
